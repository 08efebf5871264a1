import { expect, test, vi } from 'vitest';
import '#core/ui/common/Container';
import { build } from '#core/ui/common/page.fixture';
import { Carousel } from './Carousel';
import type { ProgressBar } from './ProgressBar';
import './ProgressBar';
import type { Slider } from './Slider';
import './Slider';

test.each([
  { options: '', value: undefined, widths: ['0%', '0%'] },
  { options: 'data-max="100"', value: 40, widths: ['40%', '0%'] },
  { options: 'data-max="100"', value: 150, widths: ['100%', '0%'] },
  { options: 'data-max="100" data-show-overflow-progress-bar="true"', value: 150, widths: ['100%', '50%'] },
  { options: 'data-max="100" data-show-overflow-progress-bar="true"', value: 250, widths: ['100%', '100%'] },
  { options: 'data-min="20" data-max="120"', value: 10, widths: ['0%', '0%'] },
  { options: 'data-min="100" data-max="100"', value: 100, widths: ['0%', '0%'] },
])('a bar with $options shows $value as $widths', async ({ options, value, widths }) => {
  const [bar] = build<ProgressBar>(
    `<div data-class="ProgressBar" ${options}>
      <div id="mainProgressBar" data-class="Container"></div>
      <div id="overflowProgressBar" data-class="Container"></div>
    </div>`,
  );
  const read = () => ['mainProgressBar', 'overflowProgressBar'].map((id) => bar!.jq(id)[0]!.style.width);
  bar!.setValue(value);
  await vi.waitFor(() => expect(read()).toEqual(widths));
});

test('a slider leads from page to page, and follows those that come and go', async () => {
  const [slider] = build<Slider>(
    `<div data-class="Slider" style="width: 200px">
      <div style="display: flex; overflow: auto">${'<p style="flex: none; width: 100%">Page</p>'.repeat(3)}</div>
      <div id="pages"></div>
    </div>`,
  );
  const [track, bar] = slider!.get$Dom().children().get();
  const readActive = () => Array.from(bar!.children, (button) => button.hasAttribute('aria-current'));
  expect(readActive()).toEqual([true, false, false]);
  (bar!.children[2] as HTMLElement).click();
  await expect.poll(readActive).toEqual([false, false, true]);
  track!.lastElementChild!.remove();
  slider!.refresh();
  await expect.poll(readActive).toEqual([false, true]);
  slider!.remove();
  expect(bar!.childElementCount).toBe(0);
});

test('a carousel without pages has no active one', () => {
  const frame = document.createElement('div');
  frame.innerHTML = '<div></div>';
  expect(new Carousel(frame).getActive()).toBe(-1);
});
