import $ from 'jquery';
import { Collection } from '#core/collections/Collection';
import type { List } from '#core/ui/common/List';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import '#core/ui/common/Scroll';
import { UIFactory } from '#core/ui/common/UIFactory';
import '#products/corvane/skins/skins';
import { type Figure, median, time } from './tools/Figure';

const TRACKERS = Array.from({ length: 1_000 }, (_, index) => `Vehicle ${index}`);
const LIST = `a list of ${TRACKERS.length} trackers`;

/** Frames in a row, and the pixels that the list moves in each. */
const FRAMES = 40;
const STEP = 200;

function createList(): List<string> {
  const $screen = $('<div style="height: 800px">').appendTo(document.body);
  $screen.html('<div data-class="List" data-set="trackerChooser"></div>');
  const [list] = UIFactory.createControls(UIFactory.prepareUI($screen)) as List<string>[];
  list!.setRenderer((name, $row) => void $row.find('#name').text(name));
  return list!;
}

const layOut = () => document.body.offsetHeight;

function measureFilling(list: List<string>): Figure {
  const filling = time(() => {
    list.setDataProvider(new Collection([...TRACKERS]));
    layOut();
  });

  const rows = list.jq('rows')[0]!;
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

/** The times between frames, each of which starts with the job. */
async function watchFrames(job?: () => void): Promise<number[]> {
  const nextFrame = () => new Promise<number>(requestAnimationFrame);
  const times = [await nextFrame()];
  while (times.length <= FRAMES) {
    job?.();
    times.push(await nextFrame());
  }
  return times.slice(1).map((time, index) => time - times[index]!);
}

async function measureScrolling(list: List<string>): Promise<Figure> {
  const scroll = list.findJQ('[data-class=Scroll]')[0]!;
  const frame = median(await watchFrames());
  const dropped: number[] = [];
  for (let run = 0; run < 5; run++) {
    scroll.scrollTop = 0;
    const gaps = await watchFrames(() => scroll.scrollBy(0, STEP));
    dropped.push(gaps.filter((gap) => gap > 1.5 * frame).length);
  }
  return {
    name: `${LIST}: frames dropped in ${FRAMES} while it scrolls`,
    // Whatever else the machine does drops frames too; the list itself would in every run.
    value: Math.min(...dropped),
    unit: 'frames',
    yardstick: 0,
    yardstickName: 'none',
  };
}

export async function measure(): Promise<Figure[]> {
  const list = createList();
  return [measureFilling(list), await measureScrolling(list)];
}
