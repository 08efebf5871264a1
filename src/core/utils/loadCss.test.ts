import { afterEach, expect, test, vi } from 'vitest';
import { loadCss } from './loadCss';

const links = () => document.head.querySelectorAll('link[id^=css-preload-]');

afterEach(() => {
  vi.useRealTimers();
  for (const link of links()) link.remove();
});

test('a loaded style sheet is in the page', async () => {
  const link = await loadCss('data:text/css,i{color:red}');
  expect(link?.sheet).not.toBeNull();
  expect(loadCss('')).toBeUndefined();
  expect(links()).toHaveLength(1);
});

test('one that fails, or never comes, is taken out again', async () => {
  const failed = vi.fn();
  loadCss('blob:gone')?.fail(failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledWith('blob:gone'));
  vi.useFakeTimers();
  loadCss('/never.css')?.fail(failed);
  expect(links()).toHaveLength(1);
  vi.advanceTimersByTime(5100);
  expect(failed).toHaveBeenLastCalledWith('/never.css');
  expect(links()).toHaveLength(0);
});
