import { expect, test } from 'vitest';
import { EventChart } from './EventChart';

test('the tip of the newest and of the oldest point stays within the chart', async () => {
  const host = document.createElement('div');
  host.style.width = '260px';
  document.body.append(host);
  const chart = new EventChart(host, 'Events');
  const points = [0, 30, 60].map((seconds) => ({
    time: 1_700_000_000_000 + seconds * 1000,
    x: 0,
    y: 0,
    z: 0,
  }));
  chart.draw(points, []);
  const over = host.querySelector<HTMLElement>('.u-over')!;
  const { left, right } = host.getBoundingClientRect();
  const { x: start, y, width } = over.getBoundingClientRect();
  for (const clientX of [start + width - 2, start + 2]) {
    over.dispatchEvent(new MouseEvent('mousemove', { clientX, clientY: y + 50 }));
    const tip = host.querySelector('.halvern-Chart-Tip')!;
    await expect.poll(() => tip.textContent).toContain('0.00');
    const box = tip.getBoundingClientRect();
    expect([box.left >= left, box.right <= right]).toEqual([true, true]);
  }
  chart.destroy();
  host.remove();
});
