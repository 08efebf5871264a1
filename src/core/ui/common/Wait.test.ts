import { expect, test, vi } from 'vitest';
import { Deferred, resolved } from '#core/base/Deferred';
import { Wait } from './Wait';

test('its user waits for the newest request, and not for what is there already', () => {
  const told: unknown[] = [];
  const wait = new Wait({ setWaiting: (isWaiting) => void told.push(isWaiting) });
  const [old, newest] = [new Deferred<[string], []>(), new Deferred<[string], []>()];
  for (const request of [old, newest]) wait.follow(request).done((answer) => told.push(answer));
  old.resolve('old');
  newest.resolve('newest');
  expect(told.splice(0)).toEqual([true, false, true, false, 'newest']);
  wait.follow(resolved('there')).done((answer) => told.push(answer));
  expect(told).toEqual(['there']);
});

test('the button that it names rests meanwhile', () => {
  const letRest = vi.fn();
  const request = new Deferred();
  new Wait({ setWaiting: () => {}, letRest }, '#sendButton').follow(request);
  expect(letRest.mock.calls).toEqual([['#sendButton', true]]);
  request.reject();
  expect(letRest).toHaveBeenLastCalledWith('#sendButton', false);
});
