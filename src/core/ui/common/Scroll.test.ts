import { expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { List } from './List';
import './List';
import './ListRow';
import type { Scroll } from './Scroll';
import './Scroll';
import { build } from './page.fixture';

appDomain.skins = {};

const STYLE = 'style="height: 100px; overflow: auto"';

test('it tells where it is, where its end is, and when it rests', async () => {
  const [scroll] = build<Scroll>(
    `<div data-class="Scroll" ${STYLE}><p id="far" style="margin: 300px 0 500px">far</p></div>`,
  );
  const onEnd = vi.fn();
  scroll.onScrollEvent('scrollEnd', onEnd);
  scroll.scrollToElement(scroll.jq('far'));
  expect(scroll.getY()).toBe(300);
  scroll.scrollTo(0, -50, 0, true);
  scroll.scrollTo(0, 5000, 0, true);
  expect(scroll.getY()).toBe(scroll.getMaxScrollY());
  expect(onEnd).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(onEnd).toHaveBeenCalledOnce());
});

test('content that is too short to move tells of a pull at it all the same', async () => {
  const [scroll] = build<Scroll>(`<div data-class="Scroll" ${STYLE}>short</div>`);
  const onEnd = vi.fn();
  scroll.onScrollEvent('scrollEnd', onEnd);
  scroll.get$Dom()[0].dispatchEvent(new WheelEvent('wheel', { deltaY: 50 }));
  await vi.waitFor(() => expect(onEnd).toHaveBeenCalledOnce());
});

test('a list brings an item into view that is out of it', () => {
  const [list] = build<List<string>>(`
    <div data-class="List" data-skin="_inner" ${STYLE}>
      <div data-class="Scroll" ${STYLE}>
        <div id="rows"><div id="row" data-class="ListRow" style="height: 40px"></div></div>
      </div>
    </div>`);
  const scroll = list.findJQ('[data-class=Scroll]').iui<Scroll>()!;
  list.setDataProvider(Array.from({ length: 20 }, (_, index) => `row ${index}`));
  const positionAt = (item: string) => {
    list.scrollToItem(item);
    return scroll.getY();
  };
  expect(['row 2', 'row 10', 'row 12', 'row 0', 'nowhere'].map(positionAt)).toEqual([0, 400, 400, 0, 0]);
  list.setSelectedIndex(10, { scrollTo: true });
  expect(scroll.getY()).toBe(400);
  // The next row begins right below the edge.
  scroll.scrollTo(0, 20);
  expect(positionAt('row 3')).toBe(120);
});
