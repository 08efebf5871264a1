import { CarDriver } from './CarDriver';
import type { ICarDriver } from './ICarDriver';

/** The service numbers the drivers of a vehicle: "Driver1SmsPhone". It tells the names in small letters. */
const NAMES: Record<keyof ICarDriver, string> = {
  lastName: 'LastName',
  firstName: 'Name',
  midName: 'Patronymic',
  mobilePhone: 'SmsPhone',
  workPhone: 'WorkPhone',
  homePhone: 'HomePhone',
  answer: 'Answer',
};

const FIELDS = Object.keys(NAMES) as (keyof ICarDriver)[];

const nameField = (index: number, field: keyof ICarDriver) => `Driver${index + 1}${NAMES[field]}`;

/** There are always three, also when nothing is known of them. */
export const readCarDrivers = (entry: object): CarDriver[] =>
  [0, 1, 2].map((index) => {
    const read = (field: keyof ICarDriver) => Reflect.get(entry, nameField(index, field).toLowerCase());
    return new CarDriver(Object.fromEntries(FIELDS.map((field) => [field, read(field)])));
  });

export const writeCarDrivers = (drivers: readonly ICarDriver[]): Record<string, string | undefined> =>
  Object.fromEntries(
    drivers.flatMap((driver, index) => FIELDS.map((field) => [nameField(index, field), driver[field]])),
  );
