import { expect, test, vi } from 'vitest';
import { Deferred, rejected, resolved, when } from './Deferred';

test('handlers run in order inside the settling call, and at once after it', () => {
  const deferred = new Deferred<[string, number], []>();
  const heard: string[] = [];
  deferred
    .always(() => heard.push('always'))
    .done((text, number) => heard.push(`${text}${number}`))
    .fail(() => heard.push('fail'));
  deferred.resolve('a', 1);
  expect(heard).toEqual(['always', 'a1']);
  deferred.resolve('b', 2).reject();
  deferred.done((text) => heard.push(text));
  expect(heard).toEqual(['always', 'a1', 'a']);
  expect(deferred.state()).toBe('resolved');
});

test('a large fleet may wait for one result, and handlers may add further ones', () => {
  const deferred = new Deferred();
  const heard: number[] = [];
  for (let index = 0; index < 20_000; index++) deferred.done(() => heard.push(index));
  deferred.done(() => deferred.done(() => heard.push(-1)));
  deferred.resolve();
  expect([heard.length, heard.at(-1)]).toEqual([20_001, -1]);
});

test('then hands on a value, follows an outcome and passes a rejection unchanged', () => {
  const done = vi.fn();
  const fail = vi.fn();
  resolved(2)
    .then((value) => value + 1)
    .done(done);
  resolved(2)
    .then((value) => resolved(value, 'more'))
    .done(done);
  resolved(2)
    .then(() => rejected('error', 7))
    .fail(fail);
  rejected('httpError', 500)
    .then(() => 1)
    .fail(fail);
  expect(done.mock.calls).toEqual([[3], [2, 'more']]);
  expect(fail.mock.calls).toEqual([
    ['error', 7],
    ['httpError', 500],
  ]);
});

test('a step that breaks rejects what waits for it, and the error is reported', () => {
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  const first = new Deferred<[string], []>();
  const failed = vi.fn();
  first
    .then(() => {
      throw new TypeError('broken');
    })
    .then(() => 1)
    .fail(failed);
  first.resolve('x');
  expect(report).toHaveBeenCalledExactlyOnceWith(new TypeError('broken'));
  report.mockRestore();
  expect(failed).toHaveBeenCalledWith(undefined, 'exception', 'TypeError', 'broken');
});

test('progress reaches those who wait for a further step, also that of the step', () => {
  const [first, second] = [new Deferred(), new Deferred()];
  const heard = vi.fn();
  first.then(() => second).progress(heard);
  first.notify(1).resolve();
  second.notify(2);
  expect(heard.mock.calls).toEqual([[1], [2]]);
});

test('when joins none, one and several', () => {
  const heard = vi.fn();
  when().done(heard);
  const single = resolved(1, 2);
  expect(when(single)).toBe(single);
  const late = new Deferred<[string], []>();
  when(resolved(1), late).done(heard);
  expect(heard).toHaveBeenCalledTimes(1);
  late.resolve('x');
  expect(heard).toHaveBeenLastCalledWith(1, 'x');
  when(resolved(), rejected('a', 1), rejected('b')).fail(heard);
  expect(heard).toHaveBeenLastCalledWith('a', 1);
});

test('progress is told while pending only', () => {
  const deferred = new Deferred();
  const heard = vi.fn();
  deferred.progress(heard).notify(1).resolve().notify(2);
  expect(heard.mock.calls).toEqual([[1]]);
});
