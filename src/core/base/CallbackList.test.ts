import { expect, test, vi } from 'vitest';
import { CallbackList } from './CallbackList';

test('everyone hears one piece of news before the next, whoever left hears none', () => {
  const list = new CallbackList<[number]>();
  const heard: string[] = [];
  const leaving = vi.fn();
  list.add((value) => {
    heard.push(`a${value}`);
    list.remove(leaving);
    if (value === 1) list.fire(2);
  });
  list.add(leaving);
  list.add((value) => void heard.push(`b${value}`));
  list.fire(1);
  expect(heard).toEqual(['a1', 'b1', 'a2', 'b2']);
  expect(leaving).not.toHaveBeenCalled();
});
