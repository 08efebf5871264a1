import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from 'playwright';

const CHECKER = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');
/** What stands on a map is as near to its neighbour there as it is on earth. */
const MARKS = '.halvern-Map-Layer, .leaflet-marker-pane';
const RULES = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];

interface Violation {
  id: string;
  nodes: { html: string; target: string[]; any: { message: string }[] }[];
}

declare global {
  interface Window {
    axe?: { run(options: object): Promise<{ violations: Violation[] }> };
  }
}

/** What on the page somebody can't see, reach or hear: a line for each. */
export async function checkAccess(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => Boolean(window.axe)))) await page.evaluate(CHECKER);
  const violations = await page.evaluate(
    async ([runOnly, marks]) => {
      const { violations: all } = await window.axe!.run({ runOnly, resultTypes: ['violations'] });
      return all.map(({ id, nodes }) => ({
        id,
        nodes: nodes.filter(
          ({ target }) => id !== 'target-size' || !document.querySelector(target[0]!)?.closest(marks),
        ),
      }));
    },
    [RULES, MARKS] as const,
  );
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, any }) => `${id}: ${html.slice(0, 200)} ${any[0]?.message ?? ''}`),
  );
}
