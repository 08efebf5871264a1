import { appDomain } from '#core/system/appDomain';

/** What the user chose for a log, such as that it leaves for the service by itself; null until he has chosen. */
export function readChoice(key: string): boolean | null {
  const stored = appDomain.app.getLocalStorage().getItem(key);
  return stored === null ? null : stored !== '';
}

export function saveChoice(key: string, isOn: boolean): void {
  appDomain.app.getLocalStorage().setItem(key, isOn ? 'true' : '');
}

/** Where the choice stands that was made on the `LogStorageControl` with this id. */
export const getAutoUploadKey = (panelId: string): string => `LogStorageControl_autoUploadLog${panelId}`;

/** Where the choice stands that was made on the page of a tracker's log. */
export const R7_AUTO_UPLOAD_KEY = 'PodSimpleDebugControl_autoUploadLog';
