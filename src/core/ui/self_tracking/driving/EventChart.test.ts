import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest';
import { EventChart } from './EventChart';

let host: HTMLElement;
let chart: EventChart;

beforeEach(() => {
  host = document.createElement('div');
  host.style.cssText = 'width: 260px; color: #000';
  document.body.append(host);
  chart = new EventChart(host, 'Events');
});

afterEach(() => {
  chart.destroy();
  host.remove();
});

test('the tip of the newest and of the oldest point stays within the chart', async () => {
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
});

test('who does not see the lines is told between what they run', () => {
  const name = () => [host.role, host.ariaLabel];
  chart.draw([], []);
  expect(name()).toEqual(['img', 'Events']);
  const point = { time: 1_700_000_000_000, x: 0, y: 0.126, z: 0 };
  chart.draw([point, { ...point, time: point.time + 1000, x: -0.5 }], []);
  expect(name()).toEqual(['img', 'Events, x: -0.5 G – 0 G, y: 0.13 G – 0.13 G, z: 0 G – 0 G']);
});

test('a chart that stands follows its user to other colours', async () => {
  chart.draw([], []);
  const canvas = host.querySelector('canvas')!;
  const isWrittenInRed = () => {
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height);
    return data.some((red, at) => at % 4 === 0 && red > 200 && data[at + 1]! < 50 && data[at + 3]! > 200);
  };
  host.style.color = '#f00';
  chart.draw([], []);
  await expect.poll(isWrittenInRed).toBe(true);
});

test('what stands beside the lines is as large as its user wants his letters', async () => {
  const root = document.documentElement;
  onTestFinished(() => void root.style.removeProperty('font-size'));
  root.style.fontSize = '32px';
  chart.destroy();
  chart = new EventChart(host, 'Events');
  chart.draw([], []);
  const canvas = host.querySelector('canvas')!;
  await expect.poll(() => canvas.getContext('2d')!.font).toContain(`${24 * devicePixelRatio}px`);
});
