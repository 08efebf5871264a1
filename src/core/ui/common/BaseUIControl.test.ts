import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '#core/base/Deferred';
import { Debug } from '#core/debug/Debug';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { putApp } from '#core/user/putApp.fixture';
import { BaseInteractive } from './BaseInteractive';
import { BaseUIControl } from './BaseUIControl';
import { UIFactory } from './UIFactory';

const log: string[] = [];

class Box extends BaseUIControl {
  static {
    Classes.createClass(Box, 'core.ui.common.Box');
  }
  m_color = 'none';
  protected override m_disableChildren = true;
  override set$Dom($dom: JQuery): void {
    log.push(`made ${this.m_id}`);
    super.set$Dom($dom);
  }
  override init(): void {
    log.push(`init ${this.m_id}`);
    super.init();
  }
}

class Tap extends BaseInteractive {
  static {
    Classes.createClass(Tap, 'core.ui.common.Tap');
  }
  protected m_on = false;
  protected override m_disableEvents = true;
  setOn(on: boolean): void {
    this.m_on = on;
    this.updateState();
  }
}

Classes.createClass(
  class extends BaseUIControl {
    override preInit(): void {
      throw new Error('broken');
    }
  },
  'core.ui.common.Broken',
);

const root = $('<div>').appendTo(document.body);
const build = (markup: string) => UIFactory.createControls(UIFactory.prepareUI(root.html(markup)));
const tap = (control: BaseUIControl) => control.get$Dom()[0].click();

beforeEach(() => {
  log.length = 0;
  appDomain.skins = {
    box: '<section class="frame" style="top: 1px"><i id="part" class="own"></i><b id="end"></b></section>',
    tap: '<span role="button" tabindex="0"></span>',
  };
  appDomain.uiOptions['core.ui.common.Box'] = {
    default: { css: 'halvern-Box', color: 'blue' },
    bare: { skin: '_inner' },
  };
  appDomain.uiOptions['core.ui.common.Tap'] = {
    default: {
      states: {
        order: ['on', 'extra', 'disabled'],
        params: { on: { css: 'is-on' }, extra: { css: 'is-extra', dynamic: true } },
      },
    },
  };
});

afterEach(() => {
  root.empty();
  vi.restoreAllMocks();
});

test('a declaration takes its template, keeps its attributes and gives a part of its own', () => {
  const [box] = build(
    '<div id="a" data-class="Box" class="mine" style="left: 2px" data-color="red"><u id="part" title="t"></u><p></p></div>',
  ) as Box[];
  expect(root.children()[0].outerHTML).toBe(
    '<section class="halvern-Box frame mine" style="top: 1px; left: 2px" id="a" data-class="Box" data-color="red" data-i-ui="true">' +
      '<u id="part" class="own" title="t"></u><b id="end"></b></section>',
  );
  expect([box.m_color, box.getId(), box.get$Dom().iui()]).toEqual(['red', 'a', box]);
  const [bare] = build('<div data-class="Box" data-set="bare"><p>kept</p></div>') as Box[];
  expect([bare.get$Dom().text(), bare.m_color]).toEqual(['kept', 'none']);
});

test('a level is made by class, children first, and initialised when all of it stands', () => {
  const errors = vi.spyOn(Debug, 'error').mockImplementation(() => {});
  const alert = vi.fn(() => new Deferred());
  putApp({ getUIManager: () => ({ alert }) as never });
  const bare = 'data-class="Box" data-set="bare"';
  const controls = build(
    `<div id="1" ${bare}><div id="in" ${bare}></div></div><i data-class="Broken"></i><i data-class="Nowhere"></i><div id="2" ${bare}></div>`,
  );
  expect(log).toEqual(['made 1', 'made in', 'init in', 'made 2', 'init 1', 'init 2']);
  expect(controls.map((control) => control.getId())).toEqual(['1', '2']);
  expect(errors).toHaveBeenCalledTimes(2);
  // Whoever waits for them is told once.
  expect(alert).toHaveBeenCalledOnce();
});

test('controls find each other, but never one that was removed', () => {
  const bare = 'data-class="Box" data-set="bare"';
  const [outer] = build(
    `<div id="outer" ${bare}><p><div id="in" ${bare}><div id="deep" ${bare}></div></div></p></div>`,
  );
  const deep = outer.ui('deep')!;
  expect(deep.getParent()?.getId()).toBe('in');
  expect(outer.getControls().map((control) => control.getId())).toEqual(['in']);
  expect(outer.findUI().map((control) => control.getId())).toEqual(['in', 'deep']);
  deep.remove();
  expect(outer.ui('deep')).toBeUndefined();
});

test('disabling a box disables what is inside, until the last box lets go', () => {
  const bare = 'data-class="Box" data-set="bare"';
  const [outer] = build(
    `<div id="o" ${bare}><div id="i" ${bare}><div id="t" data-class="Tap"></div></div></div>`,
  );
  const [inner, leaf] = [outer.ui('i')!, outer.ui('t')!];
  const heard = vi.fn();
  leaf.on('vclick', heard);
  inner.setDisabled(true);
  outer.setDisabled(true);
  inner.setDisabled(false);
  expect([inner.getDisabled(), leaf.getDisabled()]).toEqual([true, true]);
  tap(leaf);
  expect(heard).not.toHaveBeenCalled();
  outer.setDisabled(false);
  expect([inner.getDisabled(), leaf.getDisabled()]).toEqual([false, false]);
});

test('states show in their order, the unknown ones not at all', () => {
  const [control] = build('<div class="c" data-class="Tap"></div>') as Tap[];
  const shown = () => [control.get$Dom()[0].className, control.getState()];
  control.setState('extra foo on');
  expect(shown()).toEqual(['halvern-Tap c is-on is-extra', 'on extra']);
  control.setOn(false);
  expect(shown()).toEqual(['halvern-Tap c is-extra', 'extra']);
  (control as unknown as { setExtra(on: boolean): void }).setExtra(false);
  expect(shown()).toEqual(['halvern-Tap c', '']);
});

test('hidden and shown again in one go, a control stays visible', () => {
  vi.useFakeTimers();
  const [control] = build('<div data-class="Box" data-visible="false"></div>');
  const display = () => control.get$Dom()[0].style.display;
  expect(display()).toBe('none');
  control.setVisible(true);
  control.setVisible(false);
  control.setVisible(true);
  vi.runAllTimers();
  expect(display()).toBe('');
  control.setVisible(false);
  vi.runAllTimers();
  expect(display()).toBe('none');
  vi.useRealTimers();
});

test('a control made by code makes its own element', () => {
  const made = create(Box, { $placementContainer: root, id: 'x', color: 'red' });
  expect([root.find('#x')[0], made.m_color]).toEqual([made.get$Dom()[0], 'red']);
});

test('many requests for one job make one call; a failing one does not stop the next', async () => {
  vi.spyOn(Debug, 'log').mockImplementation(() => {});
  const [one, two] = build('<i data-class="Box"></i><i data-class="Box"></i>');
  const calls: unknown[] = [];
  function job(this: BaseUIControl): void {
    calls.push(this);
    throw new Error('broken');
  }
  for (const control of [one, two, one]) control.callLater(job);
  await vi.waitFor(() => expect(calls).toEqual([one, two]));
});

test('taps: a delayed click comes once, and its control rests after it, but no other', () => {
  vi.useFakeTimers();
  const make = (attributes: string) =>
    build(`<i data-class="Tap" ${attributes}></i><i data-class="Tap"></i>`);
  const heard = vi.fn();
  const [late, other] = make('data-click-timeout="200" data-click-cool-down="400"');
  late.on('vclick', () => heard('late'));
  other.on('vclick', () => heard('other'));
  tap(late);
  tap(late);
  expect(heard).not.toHaveBeenCalled();
  vi.advanceTimersByTime(200);
  tap(late);
  tap(other);
  vi.advanceTimersByTime(390);
  expect(heard.mock.calls).toEqual([['late'], ['other']]);
  vi.advanceTimersByTime(10);
  tap(late);
  vi.advanceTimersByTime(200);
  expect(heard).toHaveBeenLastCalledWith('late');
  vi.runAllTimers();

  heard.mockClear();
  const [pressed] = make('data-click-on-mouse-down="true"');
  pressed.on('vclick', () => heard('press'));
  pressed.trigger('vmousedown');
  vi.advanceTimersByTime(100);
  expect(heard).toHaveBeenCalledTimes(1);
  vi.runAllTimers();

  heard.mockClear();
  const [to, from] = make('data-click-timeout="0"');
  to.on('vclick', heard);
  from.trigger('vmousedown');
  to.trigger('vmouseup').trigger('vclick');
  expect(heard).not.toHaveBeenCalled();
  vi.runAllTimers();
  tap(to);
  expect(heard).toHaveBeenCalledTimes(1);
  vi.runAllTimers();
  vi.useRealTimers();
});

test('a tooltip follows the language, unless somebody gave it as it stands', () => {
  appDomain.strings = { OK: 'OK' };
  const controls = build(
    '<i data-class="Box" data-tooltip-id="OK"></i><i data-class="Box" data-tooltip-id="OK" data-tooltip="Mine"></i>',
  );
  const shown = () => controls.map((control) => control.get$Dom().attr('title'));
  expect(shown()).toEqual(['OK', 'Mine']);
  appDomain.strings = { OK: 'Gut' };
  for (const control of controls) control.updateControl();
  expect(shown()).toEqual(['Gut', 'Mine']);
});
