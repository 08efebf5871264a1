import { expect, test, vi } from 'vitest';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { CallbackList } from './CallbackList';
import { Deferred } from './Deferred';
import { Observable } from './Observable';

type Listen = (listener: () => void) => void;

const deferred = new Deferred();
const observable = new Observable();
const list = new CallbackList<[]>();
const car = { setName: () => undefined };

test.each<[string, Listen, teller: () => void]>([
  ['the end of a request', (listener) => deferred.done(listener), () => deferred.resolve()],
  ['an event', (listener) => observable.on('MOVED', listener), () => observable.trigger('MOVED')],
  ['a change', (listener) => list.add(listener), () => list.fire()],
  ['a watched call', (listener) => WatchHelper.addWatch('setName', car, listener), () => car.setName()],
])('whoever breaks when he hears of %s keeps nobody else from going on', (_, listen, teller) => {
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  const heard = vi.fn();
  listen(() => {
    throw new Error('broken');
  });
  listen(heard);
  teller();
  expect(heard).toHaveBeenCalledOnce();
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('broken'));
  report.mockRestore();
});
