import type { Account, Vehicle } from './World';

declare module './World' {
  interface Vehicle {
    /** What was said of the vehicle, its owner and its drivers, by the names in small letters. */
    contract?: Record<string, string>;
  }
}

type Entry = { id: string; name: string };

export const CAR_TYPES: Entry[] = [
  { id: '1', name: 'Car' },
  { id: '2', name: 'Van' },
  { id: '3', name: 'Motorbike' },
];

export const COLOURS: Entry[] = [
  { id: '1', name: 'Silver' },
  { id: '2', name: 'Blue' },
  { id: '3', name: 'Red' },
];

export const GARAGES: Entry[] = [
  { id: '31', name: 'Garage at the harbour' },
  { id: '32', name: 'Northern workshop' },
];

export const QUESTIONS: Entry[] = [
  { id: '1', name: 'What was the name of your first school?' },
  { id: '2', name: 'In which town were you born?' },
];

type Make = Entry & { models: (Entry & { carType: string })[] };

export const MAKES: Make[] = [
  {
    id: '11',
    name: 'Norhaven',
    models: [
      { id: '111', name: 'Fjord', carType: '1' },
      { id: '112', name: 'Fjord Estate', carType: '1' },
      { id: '113', name: 'Porter', carType: '2' },
    ],
  },
  { id: '12', name: 'Tarvik', models: [{ id: '121', name: 'Sprint 400', carType: '3' }] },
  { id: '13', name: 'Elmsted', models: [{ id: '131', name: 'Cargo', carType: '2' }] },
];

export const OPERATORS = [
  {
    id: '7',
    name: 'Lighthouse Telematics',
    agent: [
      { id: '71', name: 'Agency at the harbour' },
      { id: '72', name: 'Agency north' },
    ],
    insurance: [{ id: '75', name: 'Elbe Mutual' }],
    language: [
      { id: '1', name: 'English' },
      { id: '2', name: 'German' },
    ],
    country: [
      {
        id: '49',
        name: 'Germany',
        city: [
          { id: '491', name: 'Hamburg' },
          { id: '492', name: 'Lübeck' },
        ],
      },
      { id: '45', name: 'Denmark', city: [{ id: '451', name: 'Aarhus' }] },
    ],
  },
];

/** What the service knows of a vehicle before anybody has said more. */
export function contractOf(vehicle: Vehicle, owner: Account): Record<string, string> {
  const carType = String(vehicle.carType);
  const make = MAKES.find(({ models }) => models.some((model) => model.carType === carType))!;
  const model = make.models.find((one) => one.carType === carType)!;
  return {
    vin: `WLT${vehicle.imei.slice(1)}`,
    productionyear: '2021',
    colorid: '1',
    carvendorid: make.id,
    carvendor: make.name,
    carmodelid: model.id,
    carmodel: model.name,
    autoserviceid: GARAGES[0].id,
    questionid: QUESTIONS[0].id,
    carownername: owner.firstName,
    carownerlastname: owner.lastName,
    carownerpatronymic: owner.middleName,
    carownersmsphone: owner.smsPhone,
    ...vehicle.contract,
    regcode: vehicle.regCode,
    cartypeid: carType,
  };
}

/** Notes what was said. Who names a model by its id has named its make. */
export function fillContract(
  vehicle: Vehicle,
  { regcode, cartypeid, ...said }: Record<string, string>,
): void {
  const make = MAKES.find(({ models }) => models.some(({ id }) => id === said.carmodelid));
  const model = make?.models.find(({ id }) => id === said.carmodelid);
  const car = make && model && { carvendorid: make.id, carvendor: make.name, carmodel: model.name };
  vehicle.contract = { ...vehicle.contract, ...said, ...car };
  vehicle.regCode = regcode!;
  vehicle.carType = Number(cartypeid);
}
