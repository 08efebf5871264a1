import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IHashTable } from '#core/system/IHashTable';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUser } from '#core/user/IUser';
import type { ISensorDesc } from './ISensorDesc';
import type { ISensorValue, SensorValueEntry } from './ISensorValue';
import type { ITrackerSensorValues } from './ITrackerSensorValues';

/** The sensors of one tracker by their names. */
export interface TrackerSensorDescs {
  imei: string;
  sensorDescs: IHashTable<ISensorDesc>;
}

/** The sensors of all trackers and their last values, both by IMEI. */
export interface ISensorManager {
  setParams(params: { user?: IUser; trackerManager?: ITrackerManager }): void;
  getTrackerSensorDescs(): IHashTable<TrackerSensorDescs>;
  /** The values are refreshed as long as somebody watches this collection. */
  getTrackerSensorValues(): IHashTableCollection<ITrackerSensorValues>;
  getLastTrackerSensorValue(imei: string, sensorName: string): ISensorValue | undefined;
  getLastTrackerSensorValues(imei: string): IHashTable<ISensorValue> | undefined;
  loadSensorsDesc(): Outcome<unknown[], RequestFailure>;
  /** Loads the values of one or several trackers, and first the sensors where they are not known. */
  loadSensorValues(imeis: string | string[]): Outcome<unknown[], RequestFailure>;
  loadTrackerSensorValues(imei: string | string[]): Outcome<unknown[], RequestFailure>;
  reloadAll(imeis: string | string[]): Outcome<unknown[], RequestFailure>;
  /** Forgets all sensors and values; the next load fetches both. */
  clearAll(): void;
  /** Sends an edited sensor to the server. */
  updateSensor(entry: SensorValueEntry, imei: string): Outcome<unknown[], RequestFailure>;
  /** Sends the entry's value as the sensor's new one. */
  updateSensorValue(entry: SensorValueEntry, imei: string): Outcome<unknown[], RequestFailure>;
  checkCreated(): Outcome<[]>;
  checkLoaded(): Outcome<[]>;
  /** Ends the manager's work when another user's takes its place. */
  release(): void;
}
