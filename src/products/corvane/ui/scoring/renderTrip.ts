import { Strings } from '#core/resources/Strings';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { getScoreColor } from '#core/scoring/getScoreColor';
import { showText } from '#core/ui/common/showText';
import { writeTripTime } from '#core/ui/scoring/writeTripTime';
import { writeWhole } from '#core/utils/writeWhole';

/** What is counted on each trip, and its name. */
const KINDS = [
  ['Acc', 'ACC_SCORE'],
  ['Drg', 'DRG_SCORE'],
  ['Side', 'SIDE_SCORE'],
  ['Speed', 'SPEED_SCORE'],
  ['Mileage', 'MILEAGE_SCORE'],
] as const;

/** Fills the row of a trip. What is not known of it leaves no gap. */
export function renderTrip(trip: ScoreDetailsCrm, $row: JQuery): void {
  const [score, speed, duration] = [trip.getAdjScore(), computeSpeed(trip), trip.getDuration()];
  const show = (id: string, text?: string | number) => showText($row.find(`#${id}`), text);
  show('timeEndLabel', writeTripTime(trip.getTimeEnd()));
  show('addressLabel', trip.getEndFullAddress());
  show('tripNameLabelValue', trip.getComment());
  show('tripBusinessTypeLabel', trip.getTripType() ? Strings.get('BUSINESS_TRIP') : '');
  show('tripMileageLabel', Strings.get('FORMAT_DIST_KM_MILE', trip.getMileage()));
  show('tripDurationLabel', duration === undefined ? duration : Strings.get('FORMAT_TIME', duration / 60));
  show('avgSpeedLabel', speed === undefined ? speed : Strings.get('FORMAT_SPEED', speed));
  show('tripScoreLabel', writeWhole(score)).attr('data-color', getScoreColor(score));
  for (const [kind, nameId] of KINDS) {
    const [id, count] = [kind.toLowerCase(), trip[`get${kind}ScoreCount`]()];
    show(`${id}ScoreLabel`, Strings.get(nameId));
    $row.find(`#${id}ScoreContainer`).attr('data-color', trip[`get${kind}ScoreMaxLevel`]());
    $row.find(`#${id}ScoreImage`).prop('hidden', Boolean(count));
    show(`${id}ScoreLabelValue`, count || '');
  }
}

/** In km/h; there is none for less than a minute. */
function computeSpeed(trip: ScoreDetailsCrm): number | undefined {
  const [kilometres, minutes] = [trip.getMileage(), (trip.getDuration() ?? 0) / 60];
  if (minutes < 1) return undefined;
  // Rounded, 400 metres would be no way at all, and 100 seconds a minute: faster than the vehicle ever was.
  const [way, time] = kilometres < 10 ? [kilometres, minutes] : [Math.round(kilometres), Math.floor(minutes)];
  return Math.round((60 * way) / time);
}
