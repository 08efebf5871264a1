import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { makePhoto, onShot } from '#core/media/shoot.fixture';
import type { VehicleReviewManager } from '#core/review/VehicleReviewManager';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { IPage } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import type { Page } from '#core/ui/common/Page';
import { tapControl } from '#core/ui/common/page.fixture';
import type { IVehicleReview } from '#core/ui/review/VehicleReview';
import type { IVehicleReviewCheckList } from '#core/ui/review/VehicleReviewCheckList';
import type { IVehicleReviewMultiplePhoto } from '#core/ui/review/VehicleReviewMultiplePhoto';
import type { IVehicleReviewSinglePhoto } from '#core/ui/review/VehicleReviewSinglePhoto';
import { hurryUntil } from '#platform/answers.fixture';
import {
  getPageId,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import { DASHBOARD_ROWS } from './dashboardRows';

const REVIEW = 303;
const PHOTO = 'technicalcontrolphotoset.aspx';
const DAMAGE = 'vehicledamagephotoadd.aspx';

const pages = { mainMenuPage: 'Page', pinPage: 'Pin', loginPage: 'Page' };
const { app, service, container, uiManager } = await startApplication(pages, ['records']);
let manager: VehicleReviewManager;

beforeAll(async () => {
  await signIn('anna.berg');
  selectTracker(0);
  manager = app.getVehicleReviewManager();
  app.getPinManager().validate('1234');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
beforeEach(async () => {
  await manager.load();
  getPage<IVehicleReview>('vehicleReviewPage').setVehicleReviewId(REVIEW);
  await open('vehicleReviewPage');
  await hurryUntil(() => expect(manager.getVehicleReviewPhotosList().getLength()).toBe(2));
});
afterEach(async () => {
  await commands.repair(service);
  closeDialogs();
  vi.restoreAllMocks();
});
afterAll(() => {
  vi.useRealTimers();
});

const wait = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000);

const getPage = <P extends IPage>(id: string) => container.getPage<P>(id)!;
const find = <C extends BaseUIControl>(id: string) => (container.getActivePage() as Page).ui<C>(id)!;
const count = async (path: string) => (await commands.readRequests(service, path)).length;
const readDialogs = () => Array.from(document.querySelectorAll('dialog p'), ({ textContent }) => textContent);
const closeDialogs = () => {
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
  wait(6);
};

async function open(pageId: string): Promise<void> {
  container.setActivePageId(pageId);
  await hurryUntil(() => expect(getPageId()).toBe(pageId));
}

const press = (id: string) => {
  wait(1);
  tapControl(find(id));
  wait(1);
};

/** The phone is laid aside, and its user enters his PIN when he comes back. */
async function lockAndUnlock(): Promise<void> {
  // After a shot the lock rests for a moment.
  wait(11);
  uiManager.showPin();
  await hurryUntil(() => expect(getPageId()).toBe('pinPage'));
  app.getPinManager().validate('1234');
  (container.getActivePage() as Page).goToNextPage();
  await hurryUntil(() => expect(getPageId()).not.toBe('pinPage'));
}

async function shoot(button: string, isCalledOff = false): Promise<void> {
  onShot(() => (isCalledOff ? undefined : makePhoto(40, 30)));
  press(button);
  await hurryUntil(() => expect(document.querySelector('input[type=file]')).toBeNull());
  await new Promise<void>((resolve) => requestAnimationFrame(() => resolve()));
}

async function openPhotoPage(): Promise<void> {
  const page = getPage<IVehicleReviewSinglePhoto>('vehicleReviewSinglePhotoPage');
  const [group] = manager.getVehicleReviewPhotosList().toArray();
  page.setVehicleReviewId(REVIEW);
  page.setCurrentPageData(group!.getPhotoList().toArray()[0]!);
  await open('vehicleReviewSinglePhotoPage');
}

const hasPhoto = () => !find('sendPhotoButton').getDisabled();

test('a photo that did not arrive is sent again, and once however often its user taps', async () => {
  await openPhotoPage();
  expect(hasPhoto()).toBe(false);
  await shoot('takePhotoButton');
  await hurryUntil(() => expect(hasPhoto()).toBe(true));
  await lockAndUnlock();
  expect(hasPhoto()).toBe(true);

  const before = await count(PHOTO);
  await commands.breakNext(service, PHOTO, { status: 500 });
  press('sendPhotoButton');
  await hurryUntil(() => expect(readDialogs()).toHaveLength(1));
  closeDialogs();
  press('sendPhotoButton');
  press('sendPhotoButton');
  await hurryUntil(() => expect(getPageId()).toBe('vehicleReviewPage'));
  expect(await count(PHOTO)).toBe(before + 2);
});

test('who calls the next shot off has no photo; who leaves takes none along', async () => {
  await openPhotoPage();
  await shoot('takePhotoButton');
  await hurryUntil(() => expect(hasPhoto()).toBe(true));
  await shoot('takePhotoButton', true);
  await hurryUntil(() => expect(hasPhoto()).toBe(false));
  await shoot('takePhotoButton');
  await hurryUntil(() => expect(hasPhoto()).toBe(true));
  await open('vehicleReviewPage');
  await openPhotoPage();
  expect(hasPhoto()).toBe(false);
});

test('a photo arrives while its user is elsewhere, and leads him nowhere', async () => {
  await openPhotoPage();
  await shoot('takePhotoButton');
  await hurryUntil(() => expect(hasPhoto()).toBe(true));
  const before = await count(PHOTO);
  press('sendPhotoButton');
  await open('mainMenuPage');
  await hurryUntil(async () => expect(await count(PHOTO)).toBe(before + 1));
  wait(5);
  expect(getPageId()).toBe('mainMenuPage');
});

async function openDamages(): Promise<void> {
  const page = getPage<IVehicleReviewMultiplePhoto>('vehicleReviewMultiplePhotoPage');
  page.onCarouselLoad();
  page.setVehicleReviewId(REVIEW);
  await open('vehicleReviewMultiplePhotoPage');
}

const countPhotos = () => (container.getActivePage() as Page).findJQ('.halvern-ImagePreview').length;

test('damages are sent one after the other, and what a failure leaves over waits for its user', async () => {
  await openDamages();
  for (const number of [1, 2, 3]) {
    await shoot('vehicleReviewPhotoButton');
    await hurryUntil(() => expect(countPhotos()).toBe(number));
  }
  press('removePhotoElement');
  expect(countPhotos()).toBe(2);
  await open('vehicleReviewPage');
  await openDamages();
  expect(countPhotos()).toBe(0);

  for (const number of [1, 2, 3]) {
    await shoot('vehicleReviewPhotoButton');
    await hurryUntil(() => expect(countPhotos()).toBe(number));
  }
  const before = await count(DAMAGE);
  await commands.breakNext(service, DAMAGE, { pause: 10 });
  await commands.breakNext(service, DAMAGE, { status: 500 });
  press('donePhotoButton');
  await open('mainMenuPage');
  await hurryUntil(() => expect(readDialogs()).toHaveLength(1));
  closeDialogs();
  expect([getPageId(), await count(DAMAGE)]).toEqual(['mainMenuPage', before + 2]);
  await openDamages();
  expect(countPhotos()).toBe(2);
  press('donePhotoButton');
  await hurryUntil(() => expect(getPageId()).toBe('vehicleReviewPage'));
  expect(await count(DAMAGE)).toBe(before + 4);
  await hurryUntil(() => expect(readDialogs()).toEqual(['The photos have been sent.']));
});

test('while a photo is made ready, nobody takes it twice or sends the others without it', async () => {
  await openDamages();
  await shoot('vehicleReviewPhotoButton');
  await hurryUntil(() => expect(countPhotos()).toBe(1));
  let finish = (_photo: File) => {};
  onShot(() => new Promise((resolve) => (finish = resolve)));
  press('vehicleReviewPhotoButton');
  press('vehicleReviewPhotoButton');
  expect(find('donePhotoButton').getDisabled()).toBe(true);
  finish(await makePhoto(40, 30));
  await hurryUntil(() => expect(find('donePhotoButton').getDisabled()).toBe(false));
  expect(countPhotos()).toBe(2);
});

test('the tenth photo is the last', async () => {
  await openDamages();
  for (let number = 1; number <= 10; number++) {
    expect(find('vehicleReviewPhotoButton').getDisabled()).toBe(false);
    await shoot('vehicleReviewPhotoButton');
    await hurryUntil(() => expect(countPhotos()).toBe(number));
  }
  expect(find('vehicleReviewPhotoButton').getDisabled()).toBe(true);
  press('removePhotoElement');
  expect(find('vehicleReviewPhotoButton').getDisabled()).toBe(false);
});

test('nothing of the damages stays on the page for the next user', async () => {
  await openDamages();
  await shoot('vehicleReviewPhotoButton');
  await hurryUntil(() => expect(countPhotos()).toBe(1));
  const [photo] = (container.getActivePage() as Page).findJQ('.halvern-ImagePreview').get();
  await open('mainMenuPage');
  uiManager.renewPages();
  await expect(fetch((photo as HTMLImageElement).src)).rejects.toThrow();
});

test('answers outlast the PIN lock, and are told to be lost when they are', async () => {
  const page = getPage<IVehicleReviewCheckList>('vehicleReviewCheckListPage');
  page.setVehicleReviewId(REVIEW);
  await open('vehicleReviewCheckListPage');
  const isOn = () => find<List>('list').getRow(0)!.ui<Checkbox>('switchMode')!.getSelected();
  expect([isOn(), find('nextButton').getVisible(), find('doneButton').getVisible()]).toEqual([
    false,
    true,
    false,
  ]);
  tapControl(find<List>('list').getRow(0)!.ui('switchMode')!);
  await lockAndUnlock();
  expect(isOn()).toBe(true);
  await commands.breakNext(service, 'technicalcontrolchecksset.aspx', { status: 500 });
  press('nextButton');
  await hurryUntil(() => expect(readDialogs()).toHaveLength(1));
  closeDialogs();
  press('nextButton');
  // What is switched while they are sent would be lost.
  expect(find('list').get$Dom().prop('inert')).toBe(true);
  await hurryUntil(() => expect(getPageId()).toBe('vehicleReviewPage'));
  const { reviews } = await commands.readWorld(service);
  const { checks } = reviews.find(({ id }) => id === REVIEW)!;
  expect(checks[1]!.items.map(({ isFine }) => isFine)).toEqual([true, false, false]);

  // No list is open any more: the way to the next one leads to the review.
  await hurryUntil(() => expect(manager.getNextCheckPageData()).toBeUndefined());
  container.setActivePageId('vehicleReviewCheckListPage');
  wait(5);
  expect(getPageId()).toBe('vehicleReviewPage');
});

test('a review that can not be loaded says so, and can be asked for again', async () => {
  await open('mainMenuPage');
  await commands.breakNext(service, 'technicalcontrolstatusget.aspx', { status: 500 });
  await open('vehicleReviewPage');
  await hurryUntil(() => expect(readDialogs()).toHaveLength(1));
  closeDialogs();
  expect(find('finishVehicleReview').getVisible()).toBe(false);
  press('retryButton');
  await hurryUntil(() => expect(find('finishVehicleReview').getVisible()).toBe(true));
  expect(find('finishVehicleReview').getDisabled()).toBe(true);
});

test('the dashboard tells of a review that is needed, and asks no more once it is left', async () => {
  const need = () => count('technicalcontrolneedget.aspx');
  await open('dashboardPage');
  await hurryUntil(() => expect(find('list').get$Dom().text()).toContain('needed'));
  const before = await need();
  wait(200);
  await hurryUntil(async () => expect(await need()).toBe(before + 1));
  await open('mainMenuPage');
  wait(1000);
  expect(await need()).toBe(before + 1);
});

test.each([
  { way: 'by the button', turnBack: () => press('backButton') },
  { way: 'by the key of the phone', turnBack: () => history.back() },
])(
  'whoever turns back $way from a page that the dashboard leads to finds the dashboard',
  async ({ turnBack }) => {
    for (const { pageId } of DASHBOARD_ROWS) {
      await open('dashboardPage');
      await open(pageId);
      turnBack();
      await hurryUntil(() => expect(getPageId()).toBe('dashboardPage'));
    }
  },
);
