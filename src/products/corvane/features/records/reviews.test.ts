import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { VehicleReviewCheckListItem } from '#core/review/VehicleReviewCheckListItem';
import { VehicleReviewEvents } from '#core/review/VehicleReviewEvents';
import type { VehicleReviewManager } from '#core/review/VehicleReviewManager';
import { selectTracker, signIn, startApplication } from '#products/corvane/application/running.fixture';

const ESTATE = 303;
const VAN = 304;
const PICTURE = 'data:image/png;base64,iVBORw0KGgo=';

const { app, service } = await startApplication({}, ['records']);
let manager: VehicleReviewManager;

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  selectTracker(0);
  manager = app.getVehicleReviewManager();
  await manager.load();
});

const answerAll = (checks: readonly VehicleReviewCheckListItem[], value = true) =>
  checks.map((check) => ({ id: check.getId(), value }));

test('the reviews of all vehicles are listed, and one tells what is missing', async () => {
  const reviews = manager.getVehicleReviewList().toArray();
  expect(reviews.map((review) => [review.getTechnicalControlId(), Boolean(review.getTimeEnd())])).toEqual([
    [301, true],
    [ESTATE, false],
    [302, true],
    [VAN, false],
  ]);
  await manager.getVehicleReviewDetails(ESTATE);
  const [outside, equipment] = manager.getVehicleReviewChecksList().toArray();
  expect([outside!.getIsFinished(), equipment!.getIsFinished()]).toEqual([true, false]);
  expect(manager.getNextCheckPageData()).toBe(equipment);
  expect(manager.getNextCheckPageData(outside)).toBe(equipment);
  expect(manager.getNextCheckPageData(equipment)).toBeUndefined();
  expect([manager.getChecksIsStarted(), manager.getPhotosIsStarted()]).toEqual([true, false]);
  const [body] = manager.getVehicleReviewPhotosPagesList().toArray();
  const [front, back] = body!.getPhotoList().toArray();
  expect(body!.getNextPhotoDescriptionData(front)).toBe(back);
});

test('requests name the contract of the review, and tell of the selected vehicle only what is about it', async () => {
  const onStatus = vi.fn();
  manager.on(VehicleReviewEvents.VEHICLE_REVIEW_STATUS_UPDATE, onStatus);
  await manager.getVehicleReviewDetails(VAN);
  const [list] = manager.getVehicleReviewChecksList().toArray();
  await manager.technicalControlChecksSet(VAN, answerAll(list!.getCheckList().toArray(), false));
  expect([onStatus.mock.calls.length, manager.getVehicleReviewStatus()]).toEqual([0, false]);
  await manager.vehicleDamageAddPhoto(PICTURE, VAN);
  await manager.getVehicleReviewDetails(VAN);
  expect(manager.getNextCheckPageData()!.getCodeName()).toBe('equipment');

  await manager.getVehicleReviewDetails(ESTATE);
  const [, equipment] = manager.getVehicleReviewChecksList().toArray();
  await manager.technicalControlChecksSet(ESTATE, answerAll(equipment!.getCheckList().toArray()));
  expect([onStatus.mock.calls.length, manager.getVehicleReviewStatus()]).toEqual([1, true]);
});

test('after a renewed sign-in it is still known whose review its user has open', () => {
  app.reload({ createNewUser: false });
  const renewed = app.getVehicleReviewManager();
  expect([renewed === manager, renewed.getContractId(VAN)]).toEqual([false, '70002']);
});

test('a review in which lists are missing is open, and can be loaded', async () => {
  const body = JSON.stringify({
    technicalchecks: [{ codename: 'outside', checklist: null }],
    technicalphotos: null,
  });
  await commands.breakNext(service, 'technicalcontrolstatusget.aspx', { body });
  await manager.getVehicleReviewDetails(ESTATE);
  expect(manager.getNextCheckPageData()!.getCodeName()).toBe('outside');
  expect(manager.getNextPhotoPageData()).toBeUndefined();
});

test('of two reviews the one that was opened last is shown', async () => {
  await commands.breakNext(service, 'technicalcontrolstatusget.aspx', 'late');
  const onFail = vi.fn();
  manager.getVehicleReviewDetails(VAN).fail(onFail);
  await manager.getVehicleReviewDetails(ESTATE);
  const shown = manager.getVehicleReviewChecksList();
  await commands.repair(service);
  await expect.poll(() => onFail.mock.calls.length).toBe(1);
  expect(manager.getVehicleReviewChecksList()).toBe(shown);
});

test('whether the selected vehicle needs a review is asked again and again, until the user leaves', async () => {
  const [, van, motorbike] = app.getTrackerManager().getTrackers().toArray();
  const select = (tracker = van!) => {
    app.setTracker(tracker);
    manager.setTracker(tracker);
  };
  const asked = commands.readRequests.bind(null, service, 'technicalcontrolneedget.aspx');
  const countBefore = (await asked()).length;
  const count = async () => (await asked()).length - countBefore;
  select();
  expect(manager.getVehicleReviewStatus()).toBeNull();
  // An answer about the vehicle before is none.
  await commands.breakNext(service, 'technicalcontrolneedget.aspx', { pause: 50 });
  const late = manager.loadVehicleReviewStatus()!;
  select(motorbike);
  await new Promise<void>((resolve) => void late.always(() => resolve()));
  expect(manager.getVehicleReviewStatus()).toBeNull();

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  manager.startAutoReloadVehicleReview();
  await expect.poll(() => manager.getVehicleReviewStatus()).toBe(false);
  vi.advanceTimersByTime(180_000);
  await expect.poll(count).toBe(3);
  app.changeUser();
  vi.advanceTimersByTime(1_000_000);
  vi.useRealTimers();
  await signIn('anna.berg');
  expect(await count()).toBe(3);
});
