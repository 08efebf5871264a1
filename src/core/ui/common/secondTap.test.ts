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

function show(markup: string): HTMLElement {
  document.body.innerHTML = markup;
  const shown = document.body.firstElementChild as HTMLElement;
  shown.addEventListener('click', () => heard.push(shown.ariaLabel || shown.textContent));
  return shown;
}

function touch(target: Element, clientX: number, ...types: string[]): void {
  for (const type of types)
    target.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX, clientY: 9, detail: 1 }));
}

const tap = (target: Element, clientX = 0) => touch(target, clientX, 'pointerdown', 'pointerup', 'click');

test.each([
  ['what has appeared under it', '<button>Delete</button>', 300, 0, false],
  ['the same button', '', 300, 0, true],
  ['what reads the same, such as the way back', '<button aria-label="Send"></button>', 300, 0, true],
  ['what is elsewhere', '<button>Delete</button>', 300, 50, true],
  ['what he can have seen', '<button>Delete</button>', 500, 0, true],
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

test('a page that was long on its way takes no second tap before it has come to its place', () => {
  tap(show('<button>Options</button>'));
  now += 2000;
  const page = show('<div data-i-page="true"><button>Miles</button></div>');
  const move = page.animate({ translate: ['24px', '0px'] }, 200);
  heard.length = 0;
  tap(page.firstElementChild!);
  expect(heard).toEqual([]);
  move.finish();
  tap(page.firstElementChild!);
  expect(heard).toEqual(['Miles']);
});

test('what was behind a menu is tapped as soon as that is seen to have closed', () => {
  for (const [gap, isTaken] of [
    [300, false],
    [600, true],
  ] as const) {
    now += 10_000;
    tap(show('<div>Menu</div>'));
    now += gap;
    heard.length = 0;
    tap(show('<button>History</button>'));
    expect(heard.length).toBe(Number(isTaken));
  }
});

test('what unfolds behind a row, and moves it away, is tapped as soon as it is seen', () => {
  const row = show('<div><button>Trip</button></div>');
  const [trip] = row.children as unknown as [HTMLElement];
  tap(trip);
  trip.style.marginTop = '99px';
  row.insertAdjacentHTML('beforeend', '<button>Map</button>');
  const isTaken = [300, 300].map((gap) => {
    now += gap;
    heard.length = 0;
    tap(row.lastElementChild!);
    return heard.length > 0;
  });
  expect(isTaken).toEqual([false, true]);
});

test('the next key is pressed as soon as its neighbour, and a row as soon as a finger has brought it there', () => {
  const keys = show('<div><button>4</button><button>5</button></div>');
  const [four, five] = [...keys.children] as HTMLElement[];
  Object.assign(keys.style, { position: 'fixed', inset: '0 auto auto 0' });
  five!.addEventListener('click', () => heard.push('5'));
  const edge = five!.getBoundingClientRect().left;
  heard.length = 0;
  tap(four!, edge - 5);
  tap(five!, edge + 5);
  expect(heard).toContain('5');

  touch(show('<div tabindex="0">Monday</div>'), 0, 'pointerdown', 'pointercancel');
  tap(show('<div tabindex="0">Friday</div>'));
  expect(heard).toContain('Friday');
});
