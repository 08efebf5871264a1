import { format } from '#core/utils/format';
import { Utils } from '#core/utils/Utils';
import { Strings } from './Strings';

const MARKUP_TEXTS = new Set([
  'DETAILS_CLOSE',
  'DETAILS_OPEN',
  'MAP_EVENT_LOG_GEO_INFO_TEMPLATE',
  'PARKING_INFO',
  'PARKING_INFO_TEMPLATE',
  'PRODUCT_URL',
  'STOP_INFO',
  'STOP_INFO_TEMPLATE',
  'TRACKER_INFO_TOOLTIP_TEMPLATE',
  'TRACKER_NAME_INFO_TEMPLATE',
  'TRACKER_SUPPORT_RESPONSE_TEMPLATE',
  'USER_PASSWORD_REQ',
]);

/** Whether some language writes this text as markup; every other text is plain. */
export const holdsMarkup = (id: string): boolean => MARKUP_TEXTS.has(id);

const escapeValues = (values: Record<string, unknown>): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [name, value && Utils.escapeXml(String(value))]),
  );

/** The text of an id with its placeholders filled; what is filled into markup stays text there. */
export function fill(id: string, values: Record<string, unknown>): string {
  return format(Strings.get(id), holdsMarkup(id) ? escapeValues(values) : values);
}
