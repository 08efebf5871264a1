import type { IApplication } from '#core/application/IApplication';
import { Observable } from '#core/base/Observable';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { PinManager } from './PinManager';

/** For tests: an application object of these parts and, besides them, the least that is asked of any. */
export function putApp(parts: Partial<IApplication> = {}): IApplication {
  const storage = new LocalStorage();
  const pins = new PinManager();
  const least: Partial<IApplication> = {
    getLang: () => 'de',
    getLocale: () => 'de_CH',
    getLocalStorage: () => storage,
    getPinManager: () => pins,
    getUser: () => undefined as never,
    getDeviceInfo: () => ({ imei: 'phone', name: '', osVersion: '' }),
    getTracker: () => null,
  };
  appDomain.app = Object.assign(new Observable(), least, parts) as unknown as IApplication;
  return appDomain.app;
}
