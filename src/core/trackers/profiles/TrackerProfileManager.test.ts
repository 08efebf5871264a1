import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import { ActivationStatus } from './ActivationStatus';
import { ActivationTask } from './ActivationTask';
import { OwnerTypes } from './OwnerTypes';
import { TrackerProfileManager } from './TrackerProfileManager';

let account: Account;
let manager: TrackerProfileManager;

const start = async (login?: string) => {
  account = await openAccount(login);
  await account.user.load();
  manager = new TrackerProfileManager();
  manager.setParams(account);
};
beforeEach(() => start());

const readRequests = async (page: string) =>
  (await commands.readRequests(account.service, page)).map(({ fields }) => fields);

/** The profiles as a fresh manager finds them on the server. */
async function loadAnew() {
  const other = new TrackerProfileManager();
  other.setParams(account);
  await other.loadProfiles();
  return other.getProfiles().toArray();
}

test('who changes a contract keeps what he did not touch', async () => {
  await manager.loadFull();
  await manager.checkFullLoaded();
  const profile = manager.getProfiles().toArray()[0]!;
  const known = profile.getModel();
  const discarded = profile.createEditor();
  discarded.getCarDrivers()[0]!.firstName = 'Nobody';
  expect(profile.getCarDrivers().map(({ firstName }) => firstName)).toEqual([
    undefined,
    undefined,
    undefined,
  ]);

  const editor = profile.createEditor();
  editor.setVin('WLT1');
  editor.setYear(Number.NaN);
  editor.getCarDrivers()[1]!.mobilePhone = '1713920010';
  const saved = editor.commit();
  editor.setVin('typed after the save');
  editor.getCarDrivers()[1]!.mobilePhone = '2';
  await saved;
  expect([profile.getVin(), profile.getCarDrivers()[1]!.mobilePhone]).toEqual(['WLT1', '1713920010']);
  const [again] = await loadAnew();
  expect([again!.getVin(), again!.getYear(), again!.getModel(), known]).toEqual(['WLT1', 0, known, 'Fjord']);
  expect(again!.getCarDrivers()[1]!.mobilePhone).toBe('1713920010');
});

test('a failed save leaves the contract as it was, and can be sent again', async () => {
  await manager.loadProfiles();
  const profile = manager.getProfiles().toArray()[0]!;
  const before = profile.getRegCode();
  const editor = profile.createEditor();
  editor.setRegCode('HH X 1');
  await commands.breakNext(account.service, 'adminTrackerProfileUpdate.aspx', { status: 500 });
  await readFailure(editor.commit());
  expect(profile.getRegCode()).toBe(before);
  await editor.commit();
  expect(profile.getRegCode()).toBe('HH X 1');
});

test('a voucher is registered for a new vehicle, and the service tells when the unit is installed', async () => {
  await start('ida.falk');
  await manager.loadProfiles();
  const profile = manager.getProfiles().toArray()[1]!;
  await manager.loadOperators();
  const [operator] = manager.getOperators().toArray();
  const [agent] = manager.getAgents(operator!.id)!;
  const imei = profile.getImei()!;
  await manager.loadProducts(operator!.id, agent!.id, imei);
  const [product] = manager.getProducts(operator!.id, agent!.id, imei)!.toArray();
  const [country] = manager.getCountries(operator!.id)!;

  const editor = profile.createEditor();
  editor.setFields({
    operatorId: operator!.id,
    agentId: agent!.id,
    countryId: country!.id,
    cityId: manager.getCities(operator!.id, country!.id)![1]!.id,
    productId: product!.id,
    rateId: manager.getRates(product!)[0]!.id,
    accountId: manager.getAccounts(product!)[0]!.id,
    ownerTypeId: OwnerTypes.DEFAULT,
    ownerPostAddress: 'Harbour Street 4',
  });
  await editor.commitInstallationWithVoucher();
  expect([profile.getCityId(), profile.getOwnerPostAddress()]).toEqual(['492', 'Harbour Street 4']);
  const [sent] = await readRequests('RegistrationListSave.aspx');
  expect(sent).toMatchObject({ postadress: 'Harbour Street 4', clienttypeid: '2', insuranceid: '' });

  Object.assign(ActivationTask, { CHECK_TIMEOUT: 50 });
  const installed = new ActivationTask(imei).startCheck();
  const installer = profile.createEditor();
  installer.setMileage(0);
  installer.setAgentId('not sent with an installation');
  await installer.commitInstallation();
  expect([profile.getMileage(), profile.getAgentId()]).toEqual([0, agent!.id]);
  expect((await readRequests('adminTrackerProfileUpdate.aspx'))[0]).toMatchObject({ startingmileage: '0' });
  expect(await installed).toBe(ActivationStatus.INSTALLED);
});

test('a list is loaded once for all, and after a failure anew', async () => {
  await commands.breakNext(account.service, 'Questions.aspx', { status: 500 });
  await readFailure(manager.loadQuestions());
  await Promise.all([manager.loadQuestions(), manager.loadQuestions()]);
  expect(manager.getQuestions().getLength()).toBe(2);
  expect(await readRequests('Questions.aspx')).toHaveLength(2);
});

test('makes and models are those of a type of car', async () => {
  const vendors =
    '<vendor><id>5</id><name>One</name><model><id>12</id><name>Solo</name></model></vendor><vendor><id>6</id></vendor>';
  await commands.breakNext(account.service, 'Models.aspx', { body: `<root>${vendors}</root>` });
  expect([manager.getModels(3), manager.findVendorAndModel(3, 12)]).toEqual([undefined, undefined]);
  await manager.loadModels(3);
  await manager.loadModels('3');
  expect(await readRequests('Models.aspx')).toHaveLength(1);
  expect(manager.findVendorAndModel('3', 12)).toMatchObject({ vendor: { id: '5' }, model: { name: 'Solo' } });
  expect(manager.findVendorById(3, 6)!.model).toEqual([]);
  await manager.loadModels(2);
  expect(manager.getModels(2)!.getLength()).toBe(2);
  expect([manager.getAgents('7'), manager.getCities('7', '49')]).toEqual([undefined, undefined]);
});
