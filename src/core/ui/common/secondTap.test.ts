import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SECOND_TAP } from './secondTap';

const { way } = SECOND_TAP;
let now = 0;
beforeEach(() => {
  SECOND_TAP.way = 30;
  now += 10_000;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
});
afterEach(() => {
  SECOND_TAP.way = way;
  vi.restoreAllMocks();
});

const heard: string[] = [];

function show(markup: string): Element {
  document.body.innerHTML = markup;
  const [shown] = document.body.children;
  shown!.addEventListener('click', () => heard.push(shown!.ariaLabel || shown!.textContent));
  return shown!;
}

function tap(target: Element, clientX = 0): void {
  for (const type of ['pointerdown', 'pointerup', 'click'])
    target.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX, clientY: 9, detail: 1 }));
}

test.each([
  ['what has appeared under it', '<button>Delete</button>', 700, 0, false],
  ['the same button', '', 700, 0, true],
  ['what reads the same, such as the way back', '<button aria-label="Send"></button>', 700, 0, true],
  ['what is elsewhere', '<button>Delete</button>', 700, 50, true],
  ['what has been there for a while', '<button>Delete</button>', 1100, 0, true],
])('a second tap on %s', (_, next, gap, x, isTaken) => {
  const first = show('<button>Send</button>');
  tap(first);
  heard.length = 0;
  const second = next ? show(next) : first;
  now += gap;
  tap(second, x);
  expect(heard.length).toBe(Number(isTaken));
  // The third one is meant for it, and so is a key.
  now += 1000;
  tap(second, x);
  second.dispatchEvent(new MouseEvent('click'));
  expect(heard.length).toBe(Number(isTaken) + 2);
});
