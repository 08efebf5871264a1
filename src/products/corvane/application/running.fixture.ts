import { afterEach, expect } from 'vitest';
import { page as screen } from 'vitest/browser';
import { startOwnService } from '#core/net/service.fixture';
import { appDomain } from '#core/system/appDomain';
import { BaseInteractive } from '#core/ui/common/BaseInteractive';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import { UserEvent } from '#core/user/events/UserEvent';
import { answered, isAwaiting } from '#platform/answers.fixture';
import { takeAway } from '#platform/dialogs';
import { settings } from '#platform/settings';
import type { UIManager } from '#products/corvane/ui/UIManager';
import { start } from '#start';
import type { Application } from './Application';
import type { IApplication } from './IApplication';

const setRealTimeout = window.setTimeout.bind(window);
const clearRealTimeout = window.clearTimeout.bind(window);
/** What the application does after a moment, and has not done yet. */
const pauses = new Set<number | undefined>();

/** Lets the short pauses of the application pass ten times as fast; those for slow servers stay as they are. */
function hurry(): void {
  window.setTimeout = ((job: () => void, delay = 0) => {
    const run = () => {
      try {
        job();
      } finally {
        pauses.delete(pause);
      }
    };
    const pause = setRealTimeout(run, delay > 1000 ? delay : delay / 10);
    // What ticks each second never rests.
    if (delay < 1000) pauses.add(pause);
    return pause;
  }) as typeof setTimeout;
  window.clearTimeout = (pause) => {
    pauses.delete(pause as number | undefined);
    clearRealTimeout(pause);
  };
}

/** Waits for all that follows a moment later: a tap has its effect, a page opens, a list is drawn. */
export async function settle(): Promise<void> {
  do await new Promise((resolve) => setRealTimeout(resolve, 1));
  while (pauses.size);
}

/** Waits for every answer too, and what follows it: whatever has not happened by then never does. */
export async function rest(): Promise<void> {
  do {
    await answered();
    await settle();
  } while (isAwaiting());
}

/** A tap counts, however soon it follows the last one: none here is a slip of the finger. */
function takeEveryTap(): void {
  const { onInteractiveVClick } = BaseInteractive.prototype;
  BaseInteractive.prototype.onInteractiveVClick = function (event) {
    onInteractiveVClick.call(this, event);
    this.clearCoolDown();
  };
}

takeEveryTap();
// The service of a test is one server, which knows at once what it has accepted.
Object.assign(EditorPage, { SPREADING_TIME: 0 });
document.head.insertAdjacentHTML('afterbegin', '<style>@layer base, patterns, screens;</style>');

/** The pages that come with the start page; all others belong to their user. */
const ENTRANCE = ['loginPage', 'pinPage', 'newPinPage', 'trackerChooserPage', 'policiesListFirstPage'];

/** An application from before would still ask for its session and lose it, and its open dialog hold back all others. */
function leaveFormer(): void {
  appDomain.app?.changeUser();
  takeAway();
}

// A test that fails half-way may leave one too, and is tried again.
afterEach(({ task }) => {
  if (task.result?.state === 'fail') takeAway();
});

/**
 * The application, running with a service of its own on a start page with these pages (id and class), and with
 * all pages of these features.
 */
export async function startApplication(pages: Record<string, string>, features: string[] = []) {
  leaveFormer();
  hurry();
  const service = await startOwnService();
  settings.features = features;
  const declare = (isLater: boolean) =>
    // Whoever signs out is led to the sign-in page, also where a test has no use for it.
    Object.entries({ loginPage: 'Page', ...pages })
      .filter(([id]) => isLater !== ENTRANCE.includes(id))
      .map(([id, name]) => `<div id="${id}" data-class="${name}"></div>`)
      .join('');
  document.body.innerHTML = `<div data-class="PageContainer">${declare(false)}<template data-later>${declare(true)}</template></div>`;
  start();
  while (!appDomain.app?.getUIManager()) await new Promise((resolve) => setTimeout(resolve, 10));
  const app = appDomain.app as unknown as Application & IApplication;
  const uiManager = app.getUIManager() as UIManager;
  await uiManager.checkCreated();
  await uiManager.loadPages();
  const container = uiManager.findPageContainer()!;
  // Tests also look at pages that nobody has opened.
  const later = document.querySelector<HTMLTemplateElement>('template[data-later]')!;
  for (const { id } of Array.from(later.content.children)) container.getPage(id);
  return { service, app, uiManager, container };
}

/** Signs a demo user in, without a screen, and waits for his account. */
export async function signIn(login: string): Promise<void> {
  // The sign-in page locks all others when it opens, and it may still be on its way.
  await settle();
  const user = appDomain.app.getUser();
  const loaded = new Promise((resolve) => user.on(UserEvent.UPDATED, resolve));
  await user.authorize({ login, pass: 'Lighthouse7' });
  appDomain.app.getPinManager().setPin('1234');
  await loaded;
}

const getPages = () => appDomain.app.getUIManager().findPageContainer()!;

/** The page on which the user is. */
export const getPageId = (): string | undefined => getPages().getActivePageId();

/** Waits until a page stands. */
export const isOpen = (pageId: string) => expect.poll(getPageId).toBe(pageId);

/** Opens a page, and waits until it stands. */
export async function open(pageId: string): Promise<void> {
  getPages().setActivePageId(pageId);
  await isOpen(pageId);
}

/** Selects one of the user's vehicles, by its place in his account. */
export function selectTracker(index: number): void {
  appDomain.app.setTracker(appDomain.app.getTrackerManager().getTrackers().toArray()[index] ?? null);
}

/** Taps what has this name, and waits for all that follows. */
export async function tap(name: string, role: 'button' | 'checkbox' | 'option' = 'button'): Promise<void> {
  await screen.getByRole(role, { name, exact: true }).click();
  await settle();
}

/** What an open message or question says. */
export const readDialog = (): string | undefined => document.querySelector('dialog p')?.textContent;
