import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Consts } from '#core/consts/Consts';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import { type IconOffset, Sensor, type SensorEntry } from './Sensor';

interface SensorsReply {
  sensors?: { sensor?: Listed<SensorEntry> } | '';
}

/** What the account service tells of the sensors of each vehicle, by its IMEI. */
export class SensorManager extends OwnedManager {
  static {
    Classes.createClass(SensorManager, 'core.sensors.crm.SensorManager');
  }

  /** By the sensors' code names; "defaultName" stands for all others. */
  static readonly SENSORS_CODE_NAME_OFFSET: Readonly<Record<string, IconOffset | undefined>> = {};

  static {
    Consts.copyTo(SensorManager);
  }

  private readonly m_sensors = new HashTableCollection<readonly Sensor[]>();

  getCollection(): HashTableCollection<readonly Sensor[]> {
    return this.m_sensors;
  }

  load(tracker: ITracker): Outcome<[readonly Sensor[]], RequestFailure> {
    const imei = tracker.getImei();
    return this.askService<SensorsReply>(urls.SENSORS_URL_CRM, { imei }).then(({ sensors }) => {
      const list: readonly Sensor[] = toList(sensors ? sensors.sensor : undefined).map(makeSensor);
      this.m_sensors.addItem(imei, list);
      return list;
    });
  }
}

function makeSensor(entry: SensorEntry): Sensor {
  const offsets = SensorManager.SENSORS_CODE_NAME_OFFSET;
  const sensor = new Sensor();
  sensor.loadFromData(entry);
  sensor.setIconOffset(offsets[entry.codename ?? ''] ?? offsets.defaultName);
  return sensor;
}

export type ISensorManager = SensorManager;
