import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import { appDomain } from '#core/system/appDomain';
import type { BaseNotifyEditor } from './BaseNotifyEditor';
import { IdlingNotifyEditor } from './IdlingNotifyEditor';
import { PoiNotifyEditor } from './PoiNotifyEditor';
import { SpeedNotifyEditor } from './SpeedNotifyEditor';
import { writeSpeed } from './speeds';
import { ZoneNotifyEditor } from './ZoneNotifyEditor';

interface PlaceManager {
  getIsOffered(): boolean;
  checkLoaded(): Outcome<[]>;
  load(): Outcome<[], unknown[]>;
  getCollection(): IHashTableCollection<{ getName(): string }>;
}

interface NotifyKind {
  /** The class of its icon, such as "icon-gauge". */
  icon: string;
  /** Asks for its details, where there are any. */
  Editor?: new () => BaseNotifyEditor;
  /** Its value in words, unless it stands for itself. */
  describe?(value: string): string;
  /** Keeps the places whose ids are its values. */
  getPlaces?(): PlaceManager;
}

/** What rules of each type look like. Their words are those texts that begin with "NOTIFY_" and the type's number. */
const KINDS = new Map<number | null, NotifyKind>([
  [NotifyTypes.TYPE_SPEED, { icon: 'icon-gauge', Editor: SpeedNotifyEditor, describe: writeSpeed }],
  [
    NotifyTypes.TYPE_ZONE,
    { icon: 'icon-polygon', Editor: ZoneNotifyEditor, getPlaces: () => appDomain.app.getZoneManager!() },
  ],
  [NotifyTypes.TYPE_TEMPERATURE, { icon: 'icon-temperature' }],
  [NotifyTypes.TYPE_STOP, { icon: 'icon-parking' }],
  [
    NotifyTypes.TYPE_POI,
    { icon: 'icon-map-pin', Editor: PoiNotifyEditor, getPlaces: () => appDomain.app.getPoiManager!() },
  ],
  [NotifyTypes.TYPE_IDLING, { icon: 'icon-engine', Editor: IdlingNotifyEditor }],
]);

/** Elsewhere rules can be made of types that are unknown here. */
export const findKind = (type: number | null): NotifyKind => KINDS.get(type) ?? { icon: 'icon-bell' };

/** The classes of a row's icon for a rule of this type. */
export const getNotifyIcon = (type: number | null): string =>
  `halvern-ListRow-Icon icon ${findKind(type).icon}`;

/** Runs a job now, and again when the names of zones and places have come later. */
export function whenPlacesAreNamed(job: () => void): void {
  job();
  for (const { getPlaces } of KINDS.values()) {
    const manager = getPlaces?.();
    if (manager?.checkLoaded().state() !== 'pending') continue;
    // The first load may have failed.
    manager.load();
    manager.checkLoaded().done(job);
  }
}
