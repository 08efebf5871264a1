import { appDomain } from '#core/system/appDomain';
import { version } from '#package.json';
import type { ImageFields } from './IImageDesc';
import type { ImageTable } from './IImageTileset';

type ImageSet = ImageTable[string];

const LIST = 'historyicons_56';
const MAP = 'historyicons_map_24';
const TRIP = 'trip_events_map';
const SMALL = 'sensor_status_15';

/**
 * A part of a strip of pictures; without a size it fills the element that shows it. Its address names the version: a
 * browser may keep the strip of the last one, with other pictures in other places.
 */
const picture = (strip: string, x: number, more?: ImageFields): ImageFields => ({
  url: `res/images/${strip}.svg?${version}`,
  offset: { x, y: 0 },
  ...more,
});

const square = (size: number): ImageFields => ({ w: size, h: size });

/** Gives each of the names, which stand in one text with blanks between them, the same pictures. */
const all = (prefix: string, names: string, set: ImageSet): ImageTable =>
  Object.fromEntries(names.split(' ').map((name) => [prefix + name, set]));

const sensors = (style: string, x: number, names: string): ImageTable =>
  all('Sensor', names, { faIcon: { style }, ui: picture(LIST, x, square(30)) });

const commands = (style: string, x: number, names: string): ImageTable =>
  all('Command', names, { faIcon: { style }, ui: picture(LIST, x) });

/** The list and the map show the same picture of an event, each from a strip of its own size. */
const eventPictures = (index: number): ImageSet => ({
  ui: picture(LIST, 30 * index, square(30)),
  map: picture(MAP, 24 * index, { ...square(24), anchor: { x: 0, y: 0 } }),
});

const events = (style: string, index: number, names: string): ImageTable =>
  all('Event', names, { faIcon: { style }, ...eventPictures(index) });

const tripEvents = (uiX: number, mapX: number, names: string, w = 24): ImageTable =>
  all('TripEvent', names, {
    ui: picture(TRIP, uiX, square(40)),
    map: picture(TRIP, mapX, { w, h: 24, anchor: { x: 12, y: 12 } }),
  });

const legend = (x: number, names: string): ImageTable =>
  all('Icon', names, { ui: picture(SMALL, x, square(15)), ui2: picture(SMALL, x, square(15)) });

const trackerStatus = (x: number, name: string): ImageTable =>
  all('TrackerStatus', name, { ui: picture('tracker_status_icons', x) });

const routeMarkers = (staticX: number, dynamicX: number, names: string, more: ImageFields): ImageTable => {
  const marker = (x: number) => picture('route_markers', x, { w: 18, h: 26, ...more });
  return all('RouteMarker', names, { mapStaticRoute: marker(staticX), mapDynamicRoute: marker(dynamicX) });
};

const timeSensor = (style: string, x: number): ImageSet => ({
  faIcon: { style },
  ui: picture(LIST, x, square(30)),
  ui2: picture('sensors_60_3', 265, square(20)),
});

const pin = (name: string): ImageSet => ({
  map: picture(name, 0, { ...square(32), anchor: { x: 16, y: 32 } }),
});

const PLAIN_SENSORS =
  'VolumeSensor Accelerometer Settings Beacon Theft ServiceMode Adc0 Adc1 HoodSensor DoorSensor CpuVoltage ' +
  'EngineWorkTimeCalc FuelConsumption OdometerCalc FuelTankValue EngineRpm Distress Unlock EngineWorkTime ' +
  'FuelConsumptionCalc FuelTankValueCalc OdometerFromLastDiagnostic EngineTemperature FuelTankPercent ' +
  'FuelTankPercentCalc ButtonId Adc2 Adc3 Guard Parking Relay0 Relay1 Relay2 Relay3 Relay4 Relay5 Relay6 ' +
  'Relay7 Relay0Prev Relay1Prev Relay2Prev Relay3Prev Relay4Prev Relay5Prev Relay6Prev Relay7Prev ' +
  'DryContact0 DryContact1 DryContact2 DryContact3 DryContact4 DryContact5 DryContact6 DryContact7 ' +
  'DryContact0Prev DryContact1Prev DryContact2Prev DryContact3Prev DryContact4Prev DryContact5Prev ' +
  'DryContact6Prev DryContact7Prev Vallet FixBadGps FixBadPosition SecondarySimcard GlonassUsed ' +
  'VirtualGarage VirtualGarageBlock GsmActive GSensorMoving QuecklinkButtonId LockedWithStockDongle ' +
  'KeyInIgnitionLock OpenedDriverDoor OpenedPassengerDoor OpenedTrunk OpenedHood HandBrake Brake EngineOn ' +
  'UnlockWithStockDongle TrunkUnlockedWithStockDongle RearmingSignal SleepingMode MotionSensor Kelt ' +
  'PartialDistance DbiAxisX DbiAxisY DbiAxisZ fuel_level_1 fuel_level_2 CurrentDriver Test can_0 can_1 can_2 ' +
  'wheel_based_speed cruise_control clutch_switch accelerator_pedal_position ' +
  'engine_percent_load_at_current_speed engine_total_fuel_used service_distance overspeed moving_direction ' +
  'tachograph_speed coolant_temperature ambient_air_temperature fuel_economy fuel_used IconIgnitionOff ' +
  'IconWarning';

const PLAIN_COMMANDS =
  'ImmobileServiceModeOn ImmobileServiceModeOff OnlineMode SleepingMode Initialization CommandError GprsSet ' +
  'Restart ScriptVersionRequest UniversalCommand GprsSmsSet TrackingModeRequest RequestIPsettings SVRSettings ' +
  'SVRFleetEvent ActiveModeOn Default';

/** Which pictures a sensor, a command, an event, a status or a marker has; `scripts/icons.mjs` draws them. */
appDomain.images = {
  ...appDomain.images,
  ...sensors('gear', 390, PLAIN_SENSORS),
  ...sensors('key', 150, 'Ignition'),
  ...sensors('keyGreen', 150, 'IconIgnitionOn IconOk'),
  ...sensors('tachometer', 330, 'Odometer'),
  ...sensors('carBattary', 360, 'ExternalVoltage external_power_used ExternalBatteryLowFlag'),
  ...sensors('carBattery', 360, 'BatteryPercent ExternalPower ExternalPowerUsed'),
  ...sensors('sparkPlug', 210, 'Lock'),
  ...sensors('voltage', 420, 'BatteryVoltage'),
  ...sensors('simpleBattery', 420, 'InternalPowerUsed InternalVoltage'),
  ...sensors('world', 180, 'GpsFound GpsPowered'),
  ...sensors('temperatureHigh', 240, 'InternalTemperature'),
  ...sensors('ruler', 270, 'TripDistance'),
  ...sensors('search', 60, 'OBUStatus'),
  ...sensors('privacy', 30, 'PrivacyStatus'),
  ...sensors('engine', 0, 'EngineStartBlock'),
  ...sensors('clock', 813, 'ServiceMaintenance NextMaintenance'),
  SensorShockSensor: {
    faIcon: { style: 'gear' },
    ui: picture(LIST, 390, { ...square(10), anchor: { x: 0, y: 0 } }),
  },
  SensorInternalBatteryLowFlag: { faIcon: { style: 'simpleBattery' }, ui: picture(LIST, 420) },
  Sensorcan_3: { faIcon: { style: 'gear' }, ui: picture(LIST, 390) },
  SensorServiceMaintenanceTime: timeSensor('clock', 813),
  SensorTimeOdometer: timeSensor('tachometer', 781),

  ...legend(0, 'Off IgnitionOff'),
  ...legend(15, 'On Ok IgnitionOn'),
  ...legend(30, 'Warning'),

  ...commands('gear', 390, PLAIN_COMMANDS),
  ...commands('search', 120, 'PositionRequest'),
  ...commands('search', 390, 'RelayRequest LbsPositionRequest'),
  ...commands('search', 30, 'PrivacyModeOff'),
  ...commands('privacy', 60, 'PrivacyModeOn'),
  ...commands('engineLock', 690, 'EngineBlockRequest'),
  ...commands('engineUnLock', 660, 'EngineUnblockRequest'),
  ...commands('engineLock', 390, 'CentralLockClose'),
  ...commands('engineUnLock', 390, 'CentralLockOpen'),
  ...commands('serviceModeOn', 390, 'ServiceModeOn'),
  ...commands('serviceModeOff', 390, 'ServiceModeOff'),
  ...commands('sirenOn', 390, 'SirenOnRequest'),
  ...commands('sirenOff', 390, 'SirenOffRequest'),
  ...commands('car', 390, 'Autostart'),
  ...commands('gear', 30, 'ArmRequest DisarmRequest'),
  ...commands('gear', 0, 'WirelessEngineBlock'),
  ...commands('gear', 210, 'WirelessEngineUnblock'),

  ...events('exclamationRed', 0, 'ImmobileAlarm'),
  ...events('engine', 0, 'EngineBlockRequest EngineUnblockRequest WirelessEngineBlock'),
  ...events('search', 1, 'PositionReport PrivacyModeOff'),
  ...events('privacy', 2, 'PrivacyLevel'),
  ...events('keyGreen', 3, 'InternalBatteryTurnOn'),
  ...events('keyRed', 3, 'ExternalBatteryTurnOff'),
  ...events('gear', 3, 'Initialization'),
  ...events('search', 4, 'PositionRequest'),
  ...events('gearGreen', 13, 'ActiveModeOn'),
  ...events('carBattaryRed', 14, 'InternalBatteryLowlevel'),
  ...events('crashRed', 18, 'CrashEvent'),
  ...events('tagNotFound', 18, 'IdTagNotFound'),
  ...events('keyGreen', 19, 'IgnitionOn'),
  ...events('keyRed', 20, 'IgnitionOff'),
  EventDefault: { ...eventPictures(13), ui: picture(LIST, 390) },

  ...all('EventType', '1', eventPictures(17)),
  ...all('EventType', '2', eventPictures(15)),
  ...all('EventType', '3 4 6', eventPictures(13)),
  ...all('EventType', '5', eventPictures(18)),
  ...all('EventType', 'Default', eventPictures(16)),

  ...tripEvents(0, 0, 'acc1 Acceleration Acceleration1 Default'),
  ...tripEvents(42, 26, 'side1 Side Side1'),
  ...tripEvents(84, 51, 'drg1 Deceleration Deceleration1'),
  ...tripEvents(126, 76, 'acc2 Acceleration2'),
  ...tripEvents(168, 100, 'side2 Side2'),
  ...tripEvents(210, 126, 'drg2 Deceleration2'),
  ...tripEvents(252, 152, 'acc3 Acceleration3'),
  ...tripEvents(294, 177, 'side3 Side3'),
  ...tripEvents(336, 202, 'drg3 Deceleration3'),
  ...tripEvents(379, 227, 'idle Idle Idle1 Idle2 Idle3'),
  ...tripEvents(420, 252, 'speed3 Speed3 OverSpeed3 OverSpeed4 SpeedFleet3'),
  ...tripEvents(462, 277, 'Speed2 OverSpeed2 SpeedFleet2'),
  ...tripEvents(461, 276, 'speed2'),
  ...tripEvents(503, 302, 'speed1 Speed Speed1 OverSpeed OverSpeed1 SpeedFleet SpeedFleet1'),
  ...tripEvents(545, 326, 'MaxSpeed MaxSpeed1 MaxSpeed2 MaxSpeed3 MaxSpeed4', 25),

  ...trackerStatus(0, 'NoData'),
  ...trackerStatus(27, 'Movement'),
  ...trackerStatus(54, 'Stop'),
  ...trackerStatus(81, 'Parking'),
  ...trackerStatus(108, 'MonitoringBlocked'),
  ...trackerStatus(135, 'MonitoringDisabled'),

  ...routeMarkers(120, 100, 'Start End', { anchor: { x: 9, y: 13 } }),
  ...routeMarkers(20, 20, 'Stop', { anchor: { x: 0, y: 25 }, popupInfo: true, stringId: 'STOP_INFO' }),
  ...routeMarkers(0, 0, 'Parking', { anchor: { x: 0, y: 25 }, popupInfo: true, stringId: 'PARKING_INFO' }),

  MarkerIconDefault: pin('Map-Marker-fiol'),
  PoiIconDefault: pin('placemarker'),
  TrackerIconDefault: { map: picture('trackermarker', 0, { ...square(44), anchor: { x: 22, y: 22 } }) },
};
