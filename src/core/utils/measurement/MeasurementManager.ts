import { HashTableCollection } from '#core/collections/HashTableCollection';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IMeasurement } from './IMeasurement';
import type { IMeasurementManager } from './IMeasurementManager';
import { Types } from './Types';

const STORAGE_KEY = 'measurementSelected';

/** Keeps the user's choice of units. It belongs to the phone, not to the user who is signed in. */
export class MeasurementManager implements IMeasurementManager {
  static {
    Classes.createClass(MeasurementManager, 'core.utils.measurement.MeasurementManager');
  }

  /** The manager with both systems and the remembered choice, or the metric one. */
  static createInstance(): MeasurementManager {
    const manager = new MeasurementManager();
    manager.register(Types.SI);
    manager.register(Types.US);
    if (!manager.load()) manager.setSelected(Types.SI);
    return manager;
  }

  private readonly m_items = new HashTableCollection<IMeasurement>();
  private m_selected?: IMeasurement;

  getItems(): HashTableCollection<IMeasurement> {
    return this.m_items;
  }

  getSelected(): IMeasurement | undefined {
    return this.m_selected;
  }

  setSelected(id?: string | null): void {
    this.m_selected = id ? this.m_items.getItem(id) : undefined;
    appDomain.app.getLocalStorage().setItem(STORAGE_KEY, this.m_selected?.getId() ?? '');
  }

  register(id: string): void {
    const measurement = Types.createInstance(id);
    if (measurement) this.m_items.addItem(id, measurement);
  }

  load(): IMeasurement | undefined {
    this.setSelected(appDomain.app.getLocalStorage().getItem(STORAGE_KEY));
    return this.m_selected;
  }
}
