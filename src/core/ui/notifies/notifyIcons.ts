import { NotifyTypes } from '#core/notifies/NotifyTypes';

const ICONS = new Map<number | null, string>([
  [NotifyTypes.TYPE_SPEED, 'icon-gauge'],
  [NotifyTypes.TYPE_ZONE, 'icon-polygon'],
  [NotifyTypes.TYPE_TEMPERATURE, 'icon-temperature'],
  [NotifyTypes.TYPE_STOP, 'icon-parking'],
  [NotifyTypes.TYPE_POI, 'icon-map-pin'],
  [NotifyTypes.TYPE_IDLING, 'icon-engine'],
]);

/** The classes of a row's icon for what a rule of this type waits for. */
export const getNotifyIcon = (type: number | null): string =>
  `halvern-ListRow-Icon icon ${ICONS.get(type) ?? 'icon-bell'}`;
