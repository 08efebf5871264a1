import { IUpdatable } from '#core/base/IUpdatable';
import { CollectionView } from '#core/collections/CollectionView';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import { StringUtils } from '#core/utils/StringUtils';
import { type Figure, time } from './tools/Figure';

const RECORDS = 10_000;
const OBJECTS = 1_000;
const FRAME = 16;
const TICK = 100;

class Vehicle {
  constructor(
    private readonly m_id: number,
    private readonly m_name = `Vehicle ${Math.random().toString(36).slice(2)}`,
  ) {}

  getId(): number {
    return this.m_id;
  }

  getName(): string {
    return this.m_name;
  }
}

class Idle {
  static {
    Classes.createClass(Idle);
    Classes.inherit(Idle, IUpdatable);
  }
  private m_left = Number.MAX_VALUE;

  update(milliseconds: number): void {
    this.m_left -= milliseconds;
  }
}

const byName = (a: Vehicle, b: Vehicle) => StringUtils.compareNoCase(a.getName(), b.getName());
const isShown = (vehicle: Vehicle) => vehicle.getId() % 10 > 0;

function measureView(): Figure[] {
  const vehicles = new HashTableCollection<Vehicle>();
  for (let id = 0; id < RECORDS; id++) vehicles.addItem(id, new Vehicle(id));

  const fill = () => {
    const view = new CollectionView(vehicles);
    view.blockAutoRefresh();
    view.addFilter(isShown);
    view.addSort(byName);
    view.unblockAutoRefresh();
    return view;
  };
  const sorting = time(() => vehicles.toArray(true).sort(byName));
  const filling = time(() => fill().dispose());

  const view = fill();
  const change = time(() => {
    const id = Math.floor(Math.random() * RECORDS);
    vehicles.addItem(id, new Vehicle(id));
  });
  view.dispose();
  const what = `a filtered and sorted live view over ${RECORDS} records`;
  return [
    {
      name: `${what}: one changed record`,
      value: change,
      unit: 'ms',
      yardstick: FRAME,
      yardstickName: 'a frame',
    },
    {
      name: `${what}: filling`,
      value: filling,
      unit: 'ms',
      yardstick: 3 * sorting,
      yardstickName: 'three times sorting a plain array of them',
    },
  ];
}

/** Runs the frame timer's own tick many times in a row, since one is too short for the clock. */
function measureTick(): Figure {
  const objects = Array.from({ length: OBJECTS }, () => new Idle());
  for (const object of objects) System.register(object);
  const { tick } = System as unknown as { tick(): void };
  const ticks = 1_000;
  const value =
    time(() => {
      for (let i = 0; i < ticks; i++) tick();
    }) / ticks;
  for (const object of objects) System.unRegister(object);
  return {
    name: `${OBJECTS} idle objects in the frame timer: one tick`,
    value,
    unit: 'ms',
    yardstick: TICK / 1000,
    yardstickName: 'a thousandth of the time between two ticks',
  };
}

export async function measure(): Promise<Figure[]> {
  return [...measureView(), measureTick()];
}
