import { expect, test, vi } from 'vitest';
import { bindable } from '#core/utils/bindable';
import type { CallDesc } from './CallDesc';
import { WatchHelper } from './WatchHelper';

class Tracker {
  private m_point?: string;
  getRoutePoint(): string | undefined {
    return this.m_point;
  }
  setRoutePoint(point: string): string {
    this.m_point = point;
    return `now ${point}`;
  }
}

class Page {
  private m_tracker?: Tracker;
  getTracker(): Tracker | undefined {
    return this.m_tracker;
  }
  setTracker(tracker?: Tracker): void {
    this.m_tracker = tracker;
  }
  getDone(): boolean {
    return false;
  }
  setDone(): void {}
  __setDone(): void {}
}

test('a watcher hears each call of the setter once, after it ran', () => {
  const tracker = new Tracker();
  const watcher = vi.fn((_: CallDesc) => expect(tracker.getRoutePoint()).toBe('a'));
  WatchHelper.addWatch('getRoutePoint', tracker, watcher);
  WatchHelper.addWatch('getRoutePoint', tracker, watcher);
  expect(tracker.setRoutePoint('a')).toBe('now a');
  expect(watcher.mock.calls).toEqual([
    [{ target: tracker, currentTarget: tracker, ret: 'now a', args: ['a'] }],
  ]);
  WatchHelper.removeWatch('getRoutePoint', tracker, watcher);
  expect(tracker.setRoutePoint('b')).toBe('now b');
  expect(watcher).toHaveBeenCalledTimes(1);
});

test('a getter stands for the inner setter where there is one; an unknown name watches nothing', () => {
  const page = new Page();
  const watcher = vi.fn();
  WatchHelper.addWatch('getDone', page, watcher);
  WatchHelper.addWatch('getNothing' as never, page, watcher);
  WatchHelper.removeWatch('never.seen', page, watcher);
  page.setDone();
  expect(watcher).not.toHaveBeenCalled();
  page.__setDone();
  expect(watcher).toHaveBeenCalledTimes(1);
});

test('a path follows the objects along it', () => {
  const [page, first, second] = [new Page(), new Tracker(), new Tracker()];
  const heard: unknown[] = [];
  const watcher = (call: CallDesc) => void heard.push([call.target, call.currentTarget, call.args[0]]);
  WatchHelper.addWatch('getTracker().getRoutePoint', page, watcher);
  first.setRoutePoint('unheard');
  page.setTracker(first);
  first.setRoutePoint('a');
  page.setTracker(second);
  first.setRoutePoint('unheard');
  second.setRoutePoint('b');
  expect(heard).toEqual([
    [page, page, first],
    [first, page, 'a'],
    [page, page, second],
    [second, page, 'b'],
  ]);
  WatchHelper.removeWatch('getTracker().getRoutePoint', page, watcher);
  page.setTracker(first);
  second.setRoutePoint('c');
  expect(heard).toHaveLength(4);
});

test('a watch that ends while a call is told stays ended', () => {
  const [page, tracker] = [new Page(), new Tracker()];
  const path = 'getTracker().getRoutePoint';
  const watcher = vi.fn();
  WatchHelper.addWatch('getTracker', page, () => WatchHelper.removeWatch(path, page, watcher));
  WatchHelper.addWatch(path, page, watcher);
  page.setTracker(tracker);
  tracker.setRoutePoint('a');
  expect(watcher).not.toHaveBeenCalled();
});

test('a bound member is made once and may wait for its controller', () => {
  const tracker = new Tracker();
  const { setRoutePoint } = { setRoutePoint: bindable(tracker, 'setRoutePoint') };
  setRoutePoint('a');
  expect(tracker.getRoutePoint()).toBe('a');
  expect(bindable(tracker, 'setRoutePoint')).toBe(setRoutePoint);
  expect(bindable(new Tracker(), setRoutePoint)).toBe(setRoutePoint);
});
