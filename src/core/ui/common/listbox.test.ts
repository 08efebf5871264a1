import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import './listbox';

const focused = () => document.activeElement?.textContent;

test('Tab enters a list at the selected option and leaves it, the arrow keys move inside', async () => {
  const option = (text: string, isSelected = false) =>
    `<p role="option" tabindex="0" aria-selected="${isSelected}">${text}</p>`;
  document.body.innerHTML = `<button>before</button>
    <div role="listbox">${option('a') + option('b', true) + option('c')}</div><button>after</button>`;
  const visited: unknown[] = [];
  for (const keys of [
    '{Tab}',
    '{Tab}',
    '{ArrowDown}',
    '{ArrowDown}',
    '{Home}',
    '{ArrowUp}',
    '{End}',
    '{Tab}',
  ]) {
    await userEvent.keyboard(keys);
    visited.push(focused());
  }
  expect(visited).toEqual(['before', 'b', 'c', 'c', 'a', 'a', 'c', 'after']);
});
