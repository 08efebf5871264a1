import { afterAll, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { Page } from '#core/ui/common/Page';
import { tap } from '#core/ui/common/page.fixture';
import { settle, startApplication } from '#products/corvane/application/running.fixture';
import startPage from '/index.html?raw';

const declarations = startPage.matchAll(/id="(\w+Page)" data-class="([\w.]+)"/g);
const pages = Object.fromEntries(Array.from(declarations, ([, id, name]) => [id!, name!]));
const { service, container } = await startApplication(pages, ['places', 'r7', 'records', 'selfTracking']);

afterAll(() => commands.stopService(service));

test('each button that leads back takes one step', async () => {
  const back = vi.spyOn(container, 'back').mockReturnValue();
  const open = vi.spyOn(container, 'setActivePageId').mockReturnValue(true);
  const steps: Record<string, number> = {};
  for (const page of container.getPages().toArray() as Page[]) {
    const button = page.ui('backButton');
    if (!button) continue;
    vi.clearAllMocks();
    tap(button);
    await settle();
    steps[page.getId()] = back.mock.calls.length + open.mock.calls.length;
  }
  expect(Object.keys(steps)).toContain('supportPage');
  expect(Object.entries(steps).filter(([, count]) => count !== 1)).toEqual([]);
});
