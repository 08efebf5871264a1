import $ from 'jquery';
import { Collection } from '#core/collections/Collection';
import type { List } from '#core/ui/common/List';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import '#core/ui/common/Scroll';
import { UIFactory } from '#core/ui/common/UIFactory';
import '#start';
import { afterFrame } from './tools/afterFrame';
import { type Figure, median, time } from './tools/Figure';
import { SLOWDOWN } from './tools/SLOWDOWN';

const TRACKERS = Array.from({ length: 1_000 }, (_, index) => `Vehicle ${index}`);
const LIST = `a list of ${TRACKERS.length} trackers`;

const FRAMES = 100;
const FRAME = 16;
/** The pixels that a list moves in a frame under a quick finger. */
const STEP = 100;

function createList(): List<string> {
  const $screen = $('<div style="height: 800px">').appendTo(document.body);
  $screen.html('<div data-class="List" data-set="trackerChooser"></div>');
  const [list] = UIFactory.createControls(UIFactory.prepareUI($screen)) as List<string>[];
  list.setRenderer((name, $row) => void $row.find('#name').text(name));
  return list;
}

const layOut = () => document.body.offsetHeight;

function measureFilling(list: List<string>): Figure {
  const filling = time(() => {
    list.setDataProvider(new Collection([...TRACKERS]));
    // It would have the others when the first ones are drawn.
    list.getRow(TRACKERS.length - 1);
    layOut();
  });

  const rows = list.jq('rows')[0];
  const plain = rows.cloneNode() as Element;
  const model = rows.firstElementChild!;
  rows.replaceWith(plain);
  const cloning = time(() => {
    const clones = TRACKERS.map((name) => {
      const clone = model.cloneNode(true) as Element;
      clone.querySelector('#name')!.textContent = name;
      return clone;
    });
    plain.replaceChildren(...clones);
    layOut();
  });
  plain.replaceWith(rows);
  return {
    name: `${LIST}: until it stands on the page`,
    value: filling,
    unit: 'ms',
    yardstick: 5 * cloning,
    yardstickName: 'five times the same with clones of its rows as plain elements',
  };
}

/** From the start of a frame in which the list moves until the frame is drawn. */
function scroll(list: List<string>): Promise<number> {
  const area = list.findJQ('[data-class=Scroll]')[0];
  return new Promise((resolve) => {
    requestAnimationFrame(() => {
      const start = performance.now();
      area.scrollBy(0, STEP);
      afterFrame(() => resolve(performance.now() - start));
    });
  });
}

async function measureScrolling(list: List<string>): Promise<Figure> {
  const times: number[] = [];
  while (times.length < FRAMES) times.push(await scroll(list));
  return {
    name: `${LIST}: a frame while it scrolls`,
    value: median(times),
    unit: 'ms',
    yardstick: FRAME / SLOWDOWN,
    yardstickName: `a frame of a phone that is ${SLOWDOWN} times slower`,
  };
}

export async function measure(): Promise<Figure[]> {
  const list = createList();
  return [measureFilling(list), await measureScrolling(list)];
}
