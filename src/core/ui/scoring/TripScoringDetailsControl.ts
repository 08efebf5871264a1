import $ from 'jquery';
import { findBounds } from '#core/geo/findBounds';
import { TripEventLayer } from '#core/layers/trip_events/google/TripEventLayer';
import type { ITripEventView } from '#core/layers/trip_events/google/TripEventView';
import { Strings } from '#core/resources/Strings';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { getScoreColor } from '#core/scoring/getScoreColor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { IPage } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import type { Popup } from '#core/ui/common/more/Popup';
import type { Notice } from '#core/ui/common/Notice';
import { tellFailure } from '#core/ui/common/tellFailure';
import { askUser, tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { TripEventListControl } from '#core/ui/trip_events/TripEventListControl';
import { writeWhole } from '#core/utils/writeWhole';
import { writeTripTime } from './writeTripTime';

/** How near the map comes to an event that is chosen from the list. */
const EVENT_ZOOM = 18;

/** What tells of a trip, beside its name and type. */
const LABELS = [
  'timeStartLabel',
  'startAddress',
  'timeEndLabel',
  'endAddress',
  'mileageLabel',
  'durationLabel',
  'maxSpeedLabel',
  'totalScoreLabel',
];

/** The page on which a trip gets its name. */
interface TripEditorPage extends IPage {
  setTrip(trip: ScoreDetailsCrm): void;
}

/** One trip: its figures, and on a map its way with all that happened. */
export class TripScoringDetailsControl extends BaseUIControl {
  static {
    Classes.createClass(TripScoringDetailsControl, 'core.ui.TripScoringDetailsControl');
  }

  private m_scoringDetails?: ScoreDetailsCrm;
  /** It is made with the map, and takes the events of one trip after the other. */
  private m_tripEventLayer?: TripEventLayer;
  /** For the map, then for the way on it. */
  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    this.getEventsPopup().followButton(this.ui('showEventsButton')!);
    this.getEventList()
      .getList()
      .onChosen((view) => this.showEvent(view));
    this.ui('editButton')!.on('vclick', () => this.edit());
    this.ui('retryButton')!.on('vclick', () => this.openMap());
    // Not every template lets the user hide a trip.
    this.ui('deleteButton')?.on('vclick', () => this.hideTrip());
    this.getMap().prepare();
  }

  override notifyParentShow(): void {
    super.notifyParentShow();
    this.openMap();
  }

  override notifyParentHide(): void {
    super.notifyParentHide();
    this.m_wait.end();
  }

  getScoringDetails(): ScoreDetailsCrm | undefined {
    return this.m_scoringDetails;
  }

  /** Takes the place of the last trip; none leaves nothing of it behind. */
  setScoringDetails(trip?: ScoreDetailsCrm): void {
    this.m_scoringDetails = trip;
    this.m_wait.end();
    this.getMap().removeRoute();
    this.m_tripEventLayer?.setManager(trip);
    this.updateTripName();
    if (!trip) {
      for (const id of LABELS) this.ui<Label>(id)!.setText('');
      return;
    }
    // The way is on its way while the page opens.
    trip.getTripReport();
    this.fill(trip);
    if (this.getParentPage()?.getVisible()) this.openMap();
  }

  getLayer(): TripEventLayer | undefined {
    return this.m_tripEventLayer;
  }

  /** Shows what the trip is called now. */
  updateTripName(): void {
    const trip = this.m_scoringDetails;
    const isBusiness = Boolean(trip?.getTripType());
    this.showText('tripNameScoreLabelValue', trip?.getComment());
    this.showText('tripBusinessTypeLabel', isBusiness ? Strings.get('BUSINESS_TRIP') : '');
  }

  invalidateSize(): void {
    this.getMap().invalidateSize();
  }

  private fill(trip: ScoreDetailsCrm): void {
    const [speed, score] = [trip.getMaxSpeed(), trip.getAdjScore()];
    const noData = Strings.get('NO_DATA').toLowerCase();
    const write = (id: string, text?: string) => this.ui<Label>(id)!.setText(text ?? '');
    write('timeStartLabel', writeTripTime(trip.getTimeStart()) || noData);
    write('startAddress', trip.getStartFullAddress());
    write('timeEndLabel', writeTripTime(trip.getTimeEnd()) || noData);
    write('endAddress', trip.getEndFullAddress());
    write('mileageLabel', Strings.get('FORMAT_DIST_KM_MILE', trip.getMileage()));
    write('durationLabel', Strings.get('FORMAT_TIME', (trip.getDuration() ?? 0) / 60));
    write('maxSpeedLabel', speed === undefined ? noData : Strings.get('FORMAT_SPEED', speed));
    write('totalScoreLabel', writeWhole(score) || noData);
    this.jq('totalScoreLabel').attr('data-color', getScoreColor(score));
    this.ui('showEventsButton')!.setVisible(trip.getTripEvents().getLength() > 0);
  }

  private showText(id: string, text = ''): void {
    const label = this.ui<Label>(id)!;
    label.setText(text);
    label.setVisible(Boolean(text));
  }

  private openMap(): void {
    const trip = this.m_scoringDetails;
    const notice = this.ui<Notice>('notice')!;
    if (!trip) return;
    notice.setVisible(false);
    this.m_wait
      .follow(this.getMap().load())
      .done(() => this.draw(trip))
      .fail(() => notice.tell([]));
  }

  /** Whoever comes back from another page finds the map as he left it. */
  private draw(trip: ScoreDetailsCrm): void {
    const map = this.getMap();
    this.m_tripEventLayer ??= this.createLayer(trip);
    if (map.getRouteView()) return;
    this.fitPlaces(trip);
    this.m_wait
      .follow(trip.getTripReport())
      .done(() => map.showRoute(trip.getRoute()))
      .fail((...failure) => tellFailure(failure, { textId: 'LOAD_ROUTE_ERROR' }));
  }

  private createLayer(trip: ScoreDetailsCrm): TripEventLayer {
    const map = this.getMap();
    const layer = create(TripEventLayer, { id: 'tripEvents' });
    layer.setParams({ map: map.getMap(), manager: trip });
    layer.onViews('vclick', undefined, ({ currentTarget }) => {
      layer.setIsAllSelected(false);
      $(currentTarget).iui<ITripEventView>()!.setIsSelected(true);
    });
    map.getLayerManager().addLayer(layer);
    this.getEventList().setLayer(layer);
    return layer;
  }

  /** Until the way is there, and without it, the map shows at least where the trip was. */
  private fitPlaces(trip: ScoreDetailsCrm): void {
    const events = trip.getTripEvents().toArray();
    const places = [trip.getStartPoint(), trip.getEndPoint(), ...events.map((event) => event.getGeoPos())];
    const bounds = findBounds(places.flatMap((place) => (place?.isValid() ? [place] : [])));
    if (bounds) this.getMap().getCamera()!.fitBounds(bounds.southWest, bounds.northEast);
  }

  private showEvent(view: ITripEventView): void {
    this.m_tripEventLayer!.setIsAllSelected(false);
    this.getMap().getCamera()!.fitObject(view, EVENT_ZOOM);
    this.getEventsPopup().setVisible(false);
  }

  private edit(): void {
    this.leadTo<TripEditorPage>('tripDetailsEditorPage', (page) => page.setTrip(this.m_scoringDetails!));
  }

  private hideTrip(): void {
    const trip = this.m_scoringDetails!;
    askUser('NOTIFY_DELETE_TRIP').done(() => {
      new Wait(this)
        .follow(appDomain.app.getTripScoreManager().deleteTrip(trip))
        .done(() => {
          tellUser('SUCCESS_TRIP_DELETED');
          if (trip !== this.m_scoringDetails) return;
          // Nobody comes back to it, and whoever has left stays where he is.
          this.setScoringDetails();
          if (this.isSeen()) this.findPageContainer()?.setActivePageId('tripScoringPage');
        })
        .fail((...failure) => tellFailure(failure, { page: this.getParentPage() }));
    });
  }

  override setWaiting(isWaiting: boolean): void {
    this.getMap().setWaiting(isWaiting);
  }

  private getMap(): GoogleMapControl {
    return this.ui<GoogleMapControl>('map')!;
  }

  /** It lies on the page, so that it can cover more than the map. */
  private getEventsPopup(): Popup {
    return this.getParentPage()!.ui<Popup>('tripEventListControlPopupAtMap')!;
  }

  private getEventList(): TripEventListControl {
    return this.getEventsPopup().ui<TripEventListControl>('tripEventListControl')!;
  }
}

export type ITripScoringDetailsControl = TripScoringDetailsControl;
