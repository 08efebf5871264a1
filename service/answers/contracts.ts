/*
 * Serves the contracts of vehicles and the catalogues that go with them. Both updates collect a
 * fixed set of fields with read and hand the record to fillContract. The way back is describe,
 * which takes the record from contractOf and renames or drops fields for the list. The catalogues
 * are constants, while the rates come from the world.
 */
import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import {
  CAR_TYPES,
  COLOURS,
  contractOf,
  fillContract,
  GARAGES,
  MAKES,
  OPERATORS,
  QUESTIONS,
} from '../world/contracts';
import type { Vehicle } from '../world/World';
import { type Data, writeFlag } from '../xml';

/**
 * What may follow "Driver" and a digit: "Driver1LastName" without its first seven characters is
 * "LastName".
 */
const DRIVERS = ['LastName', 'Name', 'Patronymic', 'SmsPhone', 'WorkPhone', 'HomePhone', 'Answer'];

const WHOLE = [
  ...['AutoserviceId', 'InsuranceId', 'InsuranceContract', 'QuestionId', 'ColorId', 'Vin'],
  ...['productionyear', 'RegCode', 'CarTypeId', 'CarVendorId', 'CarVendor', 'CarModelId', 'CarModel'],
  ...['CarOwnerLastName', 'CarOwnerName', 'CarOwnerPatronymic'],
  ...['CarOwnerSmsPhone', 'CarOwnerWorkPhone', 'CarOwnerHomePhone'],
];

const INSTALLATION = [
  ...['colorid', 'vin', 'productionyear', 'regcode', 'cartypeid', 'carmodelid', 'startingmileage'],
];

/**
 * The installation fields are part of it, so a registration may carry startingmileage too, but it
 * does not activate the unit: here only the update page does.
 */
const REGISTRATION = [
  ...INSTALLATION,
  ...['insuranceid', 'insurancecontract', 'contactpersonemail', 'clienttypeid', 'organizationname'],
  ...['contactpersonlastname', 'contactpersonname', 'contactpersonsmsphone', 'personalid'],
  ...['postadress', 'postcode', 'operatorid', 'agentid', 'languageid', 'countryid', 'cityid'],
  ...['productid', 'rateid', 'accountid'],
];

/**
 * Tested against lower-cased names. The colour, make and model are not in it because describe
 * writes them under other names.
 */
const LISTED =
  /^(vin|productionyear|regcode|cartypeid|autoserviceid|insuranceid|questionid|carowner\w+|driver\d\w+)$/;

/** The contracts of vehicles, and what they are made of. */
export const pages: Pages = {
  'GET accounts/v1_5/sf/TrackerProfiles.aspx': (context) => ({
    trackerprofile: context.vehiclesOf().map((vehicle) => describe(vehicle, context)),
  }),

  /** Who tells the mileage has installed the unit. */
  'GET accounts/v1_5/sf/adminTrackerProfileUpdate.aspx': (context) => {
    const isInstalled = context.has('startingmileage');
    // The two forms of this request spell the contract's field differently.
    const vehicle = context.contract(isInstalled ? 'trackerprofileid' : 'TrackerProfileId');
    // The drivers' fields are taken from what was sent, not from a fixed list. One digit numbers a
    // driver: "Driver10Name" leaves "0Name" after the cut and is rejected.
    const drivers = Object.keys(context.asked.fields).filter((name) => /^Driver\d/.test(name));
    if (drivers.some((name) => !DRIVERS.includes(name.slice(7)))) reject('an unknown field of a driver');
    fillContract(vehicle, read(context, isInstalled ? INSTALLATION : [...WHOLE, ...drivers]));
    // Set last, so that an error thrown while reading or filling does not leave the unit
    // activated.
    if (isInstalled) vehicle.isActivated = true;
    return {};
  },

  /** The owner has bought a voucher, and tells for what vehicle. */
  'POST accounts/v1_5/sf/RegistrationListSave.aspx': (context) => {
    const vehicle = context.contract('trackerprofileid');
    // The contact person becomes the owner of the car: these three are taken out of the rest,
    // which would otherwise carry them on under their own names.
    const { contactpersonlastname, contactpersonname, contactpersonsmsphone, ...said } = read(
      context,
      REGISTRATION,
    );
    fillContract(vehicle, {
      ...said,
      carownerlastname: contactpersonlastname,
      carownername: contactpersonname,
      carownersmsphone: contactpersonsmsphone,
    });
    return {};
  },

  'GET accounts/v1_5/sf/Autoservices.aspx': () => ({ autoservice: GARAGES }),
  'GET accounts/v1_5/sf/Questions.aspx': () => ({ question: QUESTIONS }),
  'GET accounts/v1_5/sf/Cartypes.aspx': () => ({ cartype: CAR_TYPES }),
  'GET accounts/v1_5/sf/VehicleColours.aspx': () => ({ vehiclecolour: COLOURS }),

  /** Of one type of vehicles, or of all. */
  'GET accounts/v1_5/sf/Models.aspx': (context) => {
    const type = context.text('cartypeid');
    // An empty cartypeid keeps the models of every type.
    const makes = MAKES.map(({ id, name, models }) => ({
      id,
      name,
      model: models.filter(({ carType }) => !type || carType === type).map(({ id, name }) => ({ id, name })),
    }));
    // Makes that have no model of the asked type are dropped.
    return { vendor: makes.filter(({ model }) => model.length) };
  },

  'GET accounts/v1_5/sf/OperatorInfo.aspx': (context) => {
    context.session();
    return { operator: OPERATORS };
  },

  'GET accounts/v1_5/sf/ProductInfo.aspx': (context) => {
    const { accountId, login } = context.account();
    context.vehicle();
    // An unknown operator leaves undefined, so it is rejected in the same way as an agent who
    // belongs to another operator.
    const operator = OPERATORS.find(({ id }) => id === context.text('operatorid'));
    if (!operator?.agent.some(({ id }) => id === context.text('agentid')))
      reject('no agentid of an operator');
    const rate = Object.values(context.world.rates).map(({ id, name }) => ({ id, name }));
    return { product: { id: '1', name: 'Yearly voucher', rate, account: { id: accountId, name: login } } };
  },
};

/**
 * The request is asked for the name as spelled in the list, but the key is lower-cased, so
 * "ColorId" of one form and "colorid" of another fill the same entry.
 */
const read = (context: Context, names: string[]): Record<string, string> =>
  Object.fromEntries(names.map((name) => [name.toLowerCase(), context.text(name)]));

/** The list leaves out what only the registration asks for. */
function describe(vehicle: Vehicle, context: Context): Data {
  const { colorid, ...contract } = contractOf(vehicle, context.account());
  const listed = Object.entries(contract).filter(([name]) => LISTED.test(name));
  return {
    id: vehicle.profileId,
    imei: vehicle.imei,
    ...Object.fromEntries(listed),
    colorId: colorid,
    carmodel: {
      vendorid: contract.carvendorid,
      vendor: contract.carvendor,
      modelid: contract.carmodelid,
      model: contract.carmodel,
    },
    policyaccepted: writeFlag(vehicle.policyAccepted),
  };
}
