import type { Pages } from '../Context';
import { latestFix } from '../world/driving';
import { measure, odometerOf } from '../world/sensors';
import { addressAt } from '../world/town';
import { checkFile } from './resourceServer';

const PAGES = 'accounts/v1_5/af';

/** What the account servers know of the vehicles' positions and sensors, and the shortest way to a position. */
export const pages: Pages = {
  [`GET ${PAGES}/SensorsGet.aspx`]: (context) => {
    const vehicle = context.vehicle();
    const { time, isRunning, switched } = measure(vehicle, context.seconds);
    const { armed = false, doorsLocked = false } = vehicle;
    const write = (codename: string, name: string, value: string | boolean, date = time) => ({
      codename,
      name,
      value: typeof value === 'string' ? value : value ? 'on' : 'off',
      date,
    });
    return {
      sensors: {
        sensor: [
          write('GPS', 'Satellite reception', 'OK'),
          write('Ignition', 'Ignition', isRunning, switched),
          write('CentralLock', 'Central lock', doorsLocked),
          write('Security', 'Guard', armed),
        ],
      },
    };
  },

  [`POST ${PAGES}/positionget.aspx`]: (context) => {
    const vehicle = context.vehicle();
    const fix = latestFix(vehicle.motion, context.seconds);
    if (!fix) return {};
    const { isRunning } = measure(vehicle, context.seconds);
    return {
      position: {
        lng: fix.lng.toFixed(6),
        lat: fix.lat.toFixed(6),
        address: addressAt(fix),
        gpsTime: fix.time,
        speed: fix.speed,
      },
      ...(context.flag('needsensors') && {
        sensors: {
          Odometer: odometerOf(vehicle, context.seconds),
          ExternalVoltage: isRunning ? '13.9 V' : '12.6 V',
          BatteryVoltage: '4.1 V',
        },
      }),
      movingtype: isRunning ? 'moving' : 'parking',
    };
  },

  [`POST ${PAGES}/odometercorrection.aspx`]: (context) => {
    checkFile(context, 'image/jpeg');
    const vehicle = context.contract();
    const { metres } = measure(vehicle, context.seconds);
    vehicle.odometerOffset = Math.round((context.wholeNumber('newmileage') - metres) / 1000);
    return {};
  },

  'GET data/v1_5/tavro_gr/': (context) => {
    const fix = latestFix(context.vehicle().motion, context.seconds);
    if (!fix) return {};
    const { lng, lat, time: gpstime, satellites: gps } = fix;
    return { position: { lng, lat, gpstime, gps, glonass: 0, quality: 1 } };
  },
};
