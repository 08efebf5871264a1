import { expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { RefuelEditor } from '#core/refuel/RefuelEditor';
import { appDomain } from '#core/system/appDomain';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import type { TextArea } from '#core/ui/common/more/TextArea';
import type { Page } from '#core/ui/common/Page';
import { tapControl } from '#core/ui/common/page.fixture';
import {
  isOpen,
  selectTracker,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import startPage from '/index.html?raw';
import type { CrashDescription } from './records/CrashDescription';
import type { RefuelingReport } from './records/RefuelingReport';

const declarations = startPage.matchAll(/id="(\w+Page)" data-class="([\w.]+)"/g);
const pages = Object.fromEntries(Array.from(declarations, ([, id, name]) => [id!, name!]));
const { app, container, uiManager } = await startApplication(pages, [
  'places',
  'r7',
  'records',
  'selfTracking',
]);

const ACCOUNT_PAGES = ['cabinetPage', 'cabinetLoginEditorPage', 'cabinetTrackerEditorPage'];

test('each button that leads back takes one step', async () => {
  const back = vi.spyOn(container, 'back').mockReturnValue();
  const open = vi.spyOn(container, 'setActivePageId').mockReturnValue(true);
  const steps: Record<string, number> = {};
  for (const page of container.getPages().toArray() as Page[]) {
    const button = page.ui('backButton');
    if (!button) continue;
    vi.clearAllMocks();
    tapControl(button);
    await settle();
    steps[page.getId()] = back.mock.calls.length + open.mock.calls.length;
  }
  vi.restoreAllMocks();
  expect(Object.keys(steps)).toContain('supportPage');
  expect(Object.entries(steps).filter(([, count]) => count !== 1)).toEqual([]);
});

test('what is being saved takes no changes, and its user sees that he has to wait', () => {
  const editors = (container.getPages().toArray() as Page[]).filter((page) => page instanceof EditorPage);
  const findOpenFields = () =>
    editors.flatMap((page) => page.get$Dom().find('input, textarea, select').not('[inert] *').get());
  expect(findOpenFields().length).toBeGreaterThan(editors.length);
  for (const page of editors) page.setWaiting(true);
  expect(findOpenFields()).toEqual([]);
  const silent = editors.filter((page) => !page.ui('spinner')?.getVisible());
  expect(silent.map((page) => page.getId())).toEqual([]);
  for (const page of editors) page.setWaiting(false);
});

test('what a user has written outlasts his session, but is not there for the next one', async () => {
  await signIn('anna.berg');
  selectTracker(0);
  await app.getCrashManager().load();
  const crashPage = container.getPage<CrashDescription>('crashDescriptionPage')!;
  crashPage.setCrashEditor(app.getCrashManager().getCrashes().toArray()[0]!.createEditor());
  crashPage.doFill();
  const reportPage = container.getPage<RefuelingReport>('refuelingReportPage')!;
  reportPage.setRefuelEditor(new RefuelEditor({ tracker: app.getTracker()!, isNew: true }));
  reportPage.loadFields();
  const findFields = () =>
    Object.entries({
      crashDescriptionPage: 'descriptionInput',
      refuelingReportPage: 'descriptionInput',
      supportPage: 'msgInput',
    }).map(([pageId, id]) => container.getPage<Page>(pageId)!.ui<TextArea>(id)!);
  for (const field of findFields()) field.setText('A secret');
  for (const id of ACCOUNT_PAGES) await container.getPage(id)!.activate();
  const readAccount = () =>
    ACCOUNT_PAGES.map((id) => {
      const $page = container.getPage(id)!.get$Dom();
      return (
        $page.text() +
        $page
          .find('input')
          .get()
          .map((input) => (input as HTMLInputElement).value)
      );
    }).join();
  expect(readAccount()).toMatch(/anna\.berg.*Silver estate/s);
  const readFields = () => findFields().map((field) => field.getText());

  const session = app.getUser().getSessionId();
  uiManager.reEnterUser();
  await expect.poll(() => app.getUser().getSessionId()).not.toBe(session);
  await expect.poll(() => app.getTrackerManager().getTrackers().getLength()).toBeGreaterThan(0);
  expect(readFields()).toEqual(['A secret', 'A secret', 'A secret']);

  app.changeUser();
  expect(readFields()).toEqual(['', '', '']);
  expect(readAccount()).not.toMatch(/anna\.berg|Silver estate/);
});

test('nothing keeps the pages of a user who has signed out', { timeout: 60_000 }, async () => {
  app.changeUser();
  await isOpen('loginPage');
  await signIn('anna.berg');
  selectTracker(0);
  const [later] = document.querySelectorAll<HTMLTemplateElement>('template[data-later]');
  const kept = new Map<string, WeakRef<object>>();
  const opened = new Set<string | undefined>();
  for (const id of Array.from(later!.content.children, ({ id }) => id)) {
    kept.set(id, new WeakRef(container.getPage(id)!));
    // Those of a forgotten password lead to the sign-in.
    if (id.startsWith('rpSet')) continue;
    container.setActivePageId(id);
    await settle();
    opened.add(container.getActivePageId());
  }
  expect([...opened]).toEqual(expect.arrayContaining(['mapPage', 'tagBindingPage', 'drivingStylePage']));
  app.changeUser();
  const findKept = async () => {
    await cdp().send('HeapProfiler.collectGarbage');
    return [...kept].filter(([, page]) => page.deref()).map(([id]) => id);
  };
  await expect.poll(findKept).toEqual([]);
});

test('no template names a set of options, or of elements, that is not there', () => {
  const { skins, uiOptions } = appDomain;
  const isMissing = ({ dataset, type }: HTMLInputElement) => {
    const { class: name = type === 'checkbox' ? 'Checkbox' : 'Button', set = '' } = dataset;
    const skin = name[0]!.toLowerCase() + name.slice(1) + set[0]!.toUpperCase() + set.slice(1);
    const isSet = ([id, sets]: [string, object]) => id.endsWith(`.${name}`) && Object.hasOwn(sets, set);
    return !Object.hasOwn(skins, skin) && !Object.entries(uiOptions).some(isSet);
  };
  const template = document.createElement('template');
  template.innerHTML = Object.values(skins).join('');
  const named = [...template.content.querySelectorAll<HTMLInputElement>('[data-set]')];
  expect(named.length).toBeGreaterThan(0);
  expect(named.filter(isMissing).map(({ outerHTML }) => outerHTML)).toEqual([]);
});
