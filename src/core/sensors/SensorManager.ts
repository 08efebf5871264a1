import { Deferred, follow, type Outcome } from '#core/base/Deferred';
import type { IUpdatable } from '#core/base/IUpdatable';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { Consts } from '#core/consts/Consts';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { Request } from '#core/net/hvAjax';
import { hvTrans2 } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import { System } from '#core/system/System';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { AwaitedManager } from '#core/user/AwaitedManager';
import type { IUser } from '#core/user/IUser';
import type { XmlContentRecord } from '#core/utils/json2xml';
import { type Listed, toList } from '#core/utils/toList';
import { elapsed } from '#platform/clock';
import type { ISensorDesc, SensorDescEntry } from './ISensorDesc';
import type { ISensorManager, TrackerSensorDescs } from './ISensorManager';
import type { ISensorValue, SensorValueEntry } from './ISensorValue';
import type { ITrackerSensorValues } from './ITrackerSensorValues';
import { SensorDesc } from './SensorDesc';
import { TrackerSensorValues } from './TrackerSensorValues';

type Answer = Outcome<unknown[], RequestFailure>;

/** The sensors of several trackers, each with what was asked about it. */
interface SensorsReply<Entry> {
  devices?: { device?: Listed<{ uid: string; sensors?: { sensor?: Listed<Entry> } }> };
}

/**
 * Knows which sensors the user's trackers have, and their last values. The values are loaded when somebody asks
 * for them, and again and again while somebody watches their collection.
 */
export class SensorManager extends AwaitedManager implements ISensorManager, IUpdatable {
  static {
    Classes.createClass(SensorManager, 'core.sensors.SensorManager');
  }

  static readonly ODOMETER_NAME: string = 'Odometer';
  static readonly SERVICE_MAINTENANCE_NAME: string = 'ServiceMaintenance';
  static readonly SERVICE_MAINTENANCE_TIME_NAME: string = 'ServiceMaintenanceTime';
  static readonly NEXT_MAINTENANCE_NAME: string = 'NextMaintenance';
  static readonly NEXT_MAINTENANCE_TIME_NAME: string = 'NextMaintenanceTime';
  static readonly GET_SENSORS_DESC_RETRY_INTERVAL: number = 30_000;
  static readonly TRACKER_SENSOR_VALUES_UPDATE_INTERVAL: number = 5000;

  static {
    Consts.copyTo(SensorManager);
  }

  private m_user?: IUser;
  private m_trackerManager?: ITrackerManager;
  private readonly m_descs = new HashTable<TrackerSensorDescs>();
  private readonly m_values = new HashTableCollection<ITrackerSensorValues>();
  private m_imeis: string[] = [];
  /** Those of them that have sensors. */
  private m_describedImeis: string[] = [];
  /** Those that the last request for sensors named. */
  private m_askedImeis = new Set<string>();
  private m_descLoad?: Answer;
  /** The last request for values, which may wait for the one before it. */
  private m_valueLoad?: { imeis: readonly string[]; answer: Answer };

  private m_isUpdating = false;
  private m_stopTime = Number.NEGATIVE_INFINITY;
  /** The time since the sensors could not be loaded, and since the last refresh of the values. */
  private m_failedFor?: number;
  private m_refreshedFor = 0;

  private readonly m_onTrackerListChanged = () => this.onTrackerListChanged();

  constructor() {
    super();
    WatchHelper.addWatch('getWatched', this.m_values, () => this.invalidateUpdating());
  }

  override setParams({ user, trackerManager }: Parameters<ISensorManager['setParams']>[0]): void {
    this.m_user = user ?? this.m_user;
    this.m_trackerManager = trackerManager ?? this.m_trackerManager;
    if (!this.m_user || !this.m_trackerManager || this.m_dfdCreated.state() !== 'pending') return;
    this.m_dfdCreated.resolve();
    this.m_trackerManager.getTrackers().onCBChange(this.m_onTrackerListChanged);
    this.whileInUse(this.m_trackerManager.checkLoaded()).done(this.m_onTrackerListChanged);
  }

  override release(): void {
    super.release();
    this.m_trackerManager?.getTrackers().offCBChange(this.m_onTrackerListChanged);
    this.invalidateUpdating();
  }

  getTrackerSensorDescs(): HashTable<TrackerSensorDescs> {
    return this.m_descs;
  }

  getTrackerSensorValues(): IHashTableCollection<ITrackerSensorValues> {
    return this.m_values;
  }

  getLastTrackerSensorValues(imei: string): ReturnType<ISensorManager['getLastTrackerSensorValues']> {
    return this.m_values.getItem(imei)?.getLastSensorValues();
  }

  getLastTrackerSensorValue(imei: string, sensorName: string): ISensorValue | undefined {
    return this.getLastTrackerSensorValues(imei)?.getItem(sensorName);
  }

  /** What is known stays so until `clearAll`, or until there is another tracker. */
  loadSensorsDesc(): Answer {
    if (this.m_descLoad && this.m_descLoad.state() !== 'rejected') return this.m_descLoad;
    const load = new Deferred<unknown[], RequestFailure>();
    this.m_descLoad = load;
    this.m_askedImeis = new Set(this.m_imeis);
    const devices = this.m_imeis.length ? { uid: this.m_imeis } : undefined;
    load
      .done(() => this.m_dfdLoaded.resolve())
      .fail(() => {
        if (load === this.m_descLoad) this.waitForRetry();
      });
    const request = this.call<SensorsReply<{ data?: SensorDescEntry }>>('get_sensors_list', { devices });
    const stored = request.then((reply): Answer | undefined => {
      // Whoever waited for an answer that is out of date gets the next one.
      if (load !== this.m_descLoad) return this.loadSensorsDesc();
      this.storeDescs(reply);
      return undefined;
    });
    follow(stored, load);
    return load;
  }

  loadSensorValues(imeis: string | string[]): Answer {
    const wanted = [imeis].flat();
    const last = this.m_valueLoad;
    const isPending = last?.answer.state() === 'pending';
    if (last && isPending && wanted.every((imei) => last.imeis.includes(imei))) return last.answer;
    const load = new Deferred<unknown[], RequestFailure>();
    this.m_valueLoad = { imeis: wanted, answer: load };
    const begin = () => follow(this.requestValues(wanted), load);
    if (last && isPending) last.answer.always(begin);
    else begin();
    return load;
  }

  loadTrackerSensorValues(imei: string | string[]): Answer {
    return this.loadSensorValues(imei);
  }

  reloadAll(imeis: string | string[]): Answer {
    return this.loadSensorValues(imeis);
  }

  clearAll(): void {
    this.m_descs.removeAllItems();
    this.m_values.removeAllItems();
    this.m_dfdLoaded = new Deferred();
    this.m_descLoad = undefined;
    // Values on their way are older than this: whoever wants some asks again.
    if (this.m_valueLoad) this.m_valueLoad.imeis = [];
  }

  updateSensor(entry: SensorValueEntry, imei: string): Answer {
    // It came from the server, so it can go back there.
    const sensor = entry as XmlContentRecord;
    return this.call('add_sensors', { device: { uid: imei, sensors: { sensor } } });
  }

  updateSensorValue({ data, raw_value: value }: SensorValueEntry, imei: string): Answer {
    return this.call('set_value', { uid: imei, sensor_name: data?.name, value });
  }

  update(milliseconds: number): void {
    const isDescLoading = this.m_descLoad?.state() === 'pending';
    if (this.m_failedFor !== undefined) {
      if (isDescLoading) return;
      this.m_failedFor += milliseconds;
      if (this.m_failedFor < SensorManager.GET_SENSORS_DESC_RETRY_INTERVAL) return;
      this.m_failedFor = 0;
      this.loadSensorsDesc();
      return;
    }
    if (!this.m_values.getWatched() || this.m_valueLoad?.answer.state() === 'pending') return;
    this.m_refreshedFor += milliseconds;
    if (isDescLoading || this.m_refreshedFor < SensorManager.TRACKER_SENSOR_VALUES_UPDATE_INTERVAL) return;
    this.m_refreshedFor = 0;
    this.loadSensorValues(this.m_describedImeis);
  }

  private call<Reply = unknown>(method: string, params: XmlContentRecord): Request<Reply> {
    const request = hvTrans2<Reply>(urls.SENSORS_URL, method, this.m_user?.getSessionId(), params);
    return this.whileInUse(request);
  }

  private onTrackerListChanged(): void {
    const trackers = this.m_trackerManager!.getTrackers().toArray();
    this.m_imeis = trackers.map((tracker) => tracker.getImei());
    this.m_descs.leaveItems(this.m_imeis);
    this.applyDescs();
    if (!trackers.length) {
      this.m_dfdLoaded.resolve();
      return;
    }
    if (this.m_imeis.some((imei) => !this.m_askedImeis.has(imei))) this.m_descLoad = undefined;
    this.loadSensorsDesc();
  }

  private storeDescs({ devices }: SensorsReply<{ data?: SensorDescEntry }>): void {
    this.m_failedFor = undefined;
    this.m_descs.removeAllItems();
    for (const { uid, sensors } of toList(devices?.device)) {
      const sensorDescs = new HashTable<ISensorDesc>();
      for (const { data } of toList(sensors?.sensor))
        if (data) sensorDescs.addItem(data.name, new SensorDesc(data));
      if (sensorDescs.getLength()) this.m_descs.addItem(uid, { imei: String(uid), sensorDescs });
    }
    this.applyDescs();
  }

  /** The values of sensors that are no longer there go. */
  private applyDescs(): void {
    this.m_describedImeis = this.m_descs.toArray().map(({ imei }) => imei);
    changeAtOnce(this.m_values, () => {
      this.m_values.leaveItems(this.m_describedImeis);
      this.m_values.forEach((values) => {
        values.setSensorDescs(this.m_descs.getItem(values.getImei())!.sensorDescs);
      });
    });
    this.invalidateUpdating();
  }

  private requestValues(uid: string[]): Answer {
    return this.loadSensorsDesc()
      .then(() =>
        this.call<SensorsReply<SensorValueEntry>>('get_sensors_data', {
          visible_only: true,
          devices: { uid },
        }),
      )
      .then((reply) => this.storeValues(reply));
  }

  private storeValues({ devices }: SensorsReply<SensorValueEntry>): void {
    changeAtOnce(this.m_values, () => {
      for (const { uid, sensors } of toList(devices?.device)) {
        const descs = this.m_descs.getItem(uid);
        if (!descs || !sensors) continue;
        const values = getOrAdd(this.m_values, uid, () => new TrackerSensorValues(descs));
        values.updateValues(toList(sensors.sensor));
      }
    });
  }

  private waitForRetry(): void {
    this.m_failedFor ??= 0;
    this.invalidateUpdating();
  }

  /** Takes the frame timer's ticks only while there is something to load by itself. */
  private invalidateUpdating(): void {
    const isRefreshing = this.m_values.getWatched() && this.m_describedImeis.length > 0;
    const isUpdating = !this.getIsReleased() && (isRefreshing || this.m_failedFor !== undefined);
    if (isUpdating === this.m_isUpdating) return;
    this.m_isUpdating = isUpdating;
    if (isUpdating) {
      this.m_refreshedFor += elapsed() - this.m_stopTime;
      System.register(this);
    } else {
      this.m_stopTime = elapsed();
      System.unRegister(this);
    }
  }
}
