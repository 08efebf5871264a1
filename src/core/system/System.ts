import type { IUpdatable } from '#core/base/IUpdatable';
import { Consts } from '#core/consts/Consts';
import { Log } from '#core/debug/Log';
import { cancel, elapsed, every, isTimeTold, now, type Timer, tellTime } from '#platform/clock';
import { Classes } from './Classes';

/** The frame timer, whose ticks refresh the managers, and the server's clock. */
export class System {
  static {
    Classes.createClass(System, 'core.system.System');
  }

  static readonly FRAME_RATE: number = 100;
  static readonly FRAME_RATE_IN_BACKGROUND: number = 1;
  static readonly MAX_TIME_DELTA: number = 200;
  static readonly MAX_TIME_DELTA_IN_BACKGROUND: number = 2000;

  static {
    Consts.copyTo(System);
  }

  private static s_objects: IUpdatable[] = [];
  /** Those whose failure was told. */
  private static readonly s_broken = new WeakSet<IUpdatable>();
  private static s_timer?: Timer;
  private static s_lastTick = 0;
  private static s_maxTimeDelta = System.MAX_TIME_DELTA;

  /** The server's clock in milliseconds; 0 until a reply has told it. */
  static getServerTime(): number {
    return isTimeTold() ? now() : 0;
  }

  /** With the moment, by `elapsed`, at which the server was asked. */
  static setServerTime(milliseconds: number, asked?: number): void {
    tellTime(milliseconds, asked);
  }

  static register(object: IUpdatable): void {
    if (System.s_timer === undefined) System.setBackgroundMode(false);
    if (!System.s_objects.includes(object)) System.s_objects = [...System.s_objects, object];
  }

  static unRegister(object: IUpdatable): void {
    System.s_objects = System.s_objects.filter((one) => one !== object);
  }

  static setBackgroundMode(enable: boolean): void {
    cancel(System.s_timer);
    System.s_maxTimeDelta = enable ? System.MAX_TIME_DELTA_IN_BACKGROUND : System.MAX_TIME_DELTA;
    System.s_lastTick = elapsed();
    const rate = enable ? System.FRAME_RATE_IN_BACKGROUND : System.FRAME_RATE;
    System.s_timer = every(1000 / rate, System.tick);
  }

  private static tick(): void {
    const time = elapsed();
    const delta = Math.max(0, time - System.s_lastTick);
    System.s_lastTick = time;
    for (const object of System.s_objects) {
      try {
        object.update(Math.min(delta, System.s_maxTimeDelta));
      } catch (error) {
        System.tellBroken(object, error as Error);
      }
    }
  }

  /** An update that fails will do so with every tick. */
  private static tellBroken(object: IUpdatable, { message, stack }: Error): void {
    if (System.s_broken.has(object)) return;
    System.s_broken.add(object);
    const { className = object.constructor.name } = object as { className?: string };
    Log.error(`${className}.update: ${stack ?? message}`, 'System');
  }
}
