import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { measure, SENSORS } from '../world/sensors';
import type { Vehicle } from '../world/World';
import { asOneOrMany, type Data } from '../xml';

const STATUS = 'POST data/v1_5/tavro_status';

export const pages: Pages = {
  [`${STATUS}/get_sensors_list`]: (context) =>
    answer(context, (vehicle) =>
      SENSORS.map(({ name, type, units, group, legend, more }) => ({
        data: { name, data_type: type, units, group, legend, ...more?.(vehicle) },
      })),
    ),

  [`${STATUS}/get_sensors_data`]: (context) =>
    answer(context, (vehicle) => {
      const measured = measure(vehicle, context.seconds);
      return SENSORS.map(({ name, isSwitch, read, more }) => {
        const time = isSwitch ? measured.switched : measured.time;
        return {
          data: { name, ...more?.(vehicle) },
          raw_value: String(read(vehicle, measured)),
          device_time: time,
          receiving_time: time + 1,
        };
      });
    }),

  /** Takes a whole reading with its changed data. */
  [`${STATUS}/add_sensors`]: (context) => {
    const vehicle = context.vehicle(context.element('device/uid'));
    const read = (path: string) => context.element(`device/sensors/sensor/data/${path}`);
    const sensor = SENSORS.find(({ name, edit }) => edit && name === read('name'));
    if (!sensor) return reject('a sensor that is not to be changed');
    sensor.edit!(vehicle, read);
    return {};
  },

  [`${STATUS}/set_value`]: (context) => {
    const vehicle = context.vehicle(context.text('uid'));
    const sensor = SENSORS.find(({ name, set }) => set && name === context.text('sensor_name'));
    if (!sensor) return reject('a sensor that is not to be set');
    sensor.set!(vehicle, context.text('value'), measure(vehicle, context.seconds));
    return {};
  },

  'GET accounts/v1_5/sf/NextMaintenanceChange.aspx': (context) => {
    const interval = context.amount('maintenanceinterval');
    context.contract().service = { interval, notice: context.amount('maintenancenotification') };
    return {};
  },
};

/** The sensors of the vehicles that are asked for. */
function answer(context: Context, describe: (vehicle: Vehicle) => Data[]): Data {
  const devices = context.vehicles('devices/uid').map((vehicle) => ({
    uid: vehicle.imei,
    sensors: { sensor: describe(vehicle) },
  }));
  return { devices: { device: asOneOrMany(devices) } };
}
