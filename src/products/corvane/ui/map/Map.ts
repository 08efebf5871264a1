import type { Outcome } from '#core/base/Deferred';
import { GeoObject } from '#core/geo/GeoObject';
import { GoogleCamera } from '#core/geo/GoogleCamera';
import type { IMapMarker } from '#core/geo/maps/IGeoMap';
import type { ImageFields } from '#core/resources/IImageDesc';
import type { IRoute } from '#core/routes/IRoute';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ITracker } from '#core/trackers/ITracker';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import type { Button } from '#core/ui/common/Button';
import type { PageMove } from '#core/ui/common/IPage';
import type { Popup } from '#core/ui/common/more/Popup';
import type { Notice } from '#core/ui/common/Notice';
import { setOptions } from '#core/ui/common/optionSets';
import { Page } from '#core/ui/common/Page';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import { after, cancel, type Timer } from '#platform/clock';
import { whenDrawn } from '#platform/whenDrawn';
import { deselectOthers } from '#products/corvane/ui/places/deselectOthers';
import { EventMark } from './EventMark';
import { PhoneMark } from './PhoneMark';
import type { IRouteRequest } from './RouteRequest';
import { TrackerMark } from './TrackerMark';

/** Milliseconds for which the buttons are explained. */
const DESCRIPTION_TIME = 10_000;

const marker = (name: string): { map: ImageFields } => ({
  map: { url: `res/images/${name}.svg`, w: 44, h: 44, offset: { x: 0, y: 0 }, anchor: { x: 22, y: 22 } },
});

/** Pixels of the line that names the map's source, in letters of the usual size. */
const LINE = 18;

type Followed = 'tracker' | 'phone' | undefined;

/** What the user has on his map: at first the vehicle, which the map follows. */
class View {
  event?: IEventLog;
  route?: IRoute;
  /** The line that the vehicle draws. */
  hasLine = false;
  followed: Followed = 'tracker';
}

/** Tells the page's style how much of the map is covered by the header, by the sheet and by the line below it. */
function followCover(page: HTMLElement, header: HTMLElement, panel: HTMLElement, terms: HTMLElement): void {
  // Safari 16 hands a new value on to nobody within a page, which is a query container.
  const parts = [...page.children] as HTMLElement[];
  const sheets = page.querySelectorAll<HTMLElement>('.halvern-Map-Sheet');
  let told = '';
  const observer = new ResizeObserver(() => {
    // It would be laid out for that alone. A page that is still going is not hidden yet, and has its last sizes.
    if (getComputedStyle(page).contentVisibility === 'hidden') return;
    const top = header.offsetHeight;
    // Another sheet may take the panel's place. Above a high one the buttons have no room: it covers them.
    const low = [...sheets].map((one) => one.offsetHeight).filter((height) => height < page.offsetHeight / 3);
    const sheet = Math.max(panel.offsetHeight, ...low);
    // The line comes later than the page. One that is as high as always has nothing styled anew.
    const heights = Object.entries({ top, terms: Math.max(terms.offsetHeight, LINE), sheet });
    // In some browsers a hidden page has none. The same ones, told again, would have the whole page styled anew.
    if (!top || `${heights}` === told) return;
    told = `${heights}`;
    for (const { style } of parts)
      for (const [name, height] of heights) style.setProperty(`--map-${name}`, `${height}px`);
  });
  for (const element of [page, header, terms, ...sheets]) observer.observe(element);
}

/**
 * The selected vehicle on the map, live. The map keeps it in view, or the phone, until the user looks elsewhere.
 * The page can open with an event or a past route instead.
 */
// biome-ignore lint/suspicious/noShadowRestrictedNames: markup finds the page by this name
export class Map extends Page {
  static {
    Classes.createClass(Map, 'products.corvane.ui.Map');
    setOptions(Map, {
      default: { trackerIconDesc: marker('trackermarker'), selfIconDesc: marker('usermarker') },
    });
  }

  static readonly MAP_EVENT_LOG_MARKER_Z_INDEX = 10;
  static readonly MAP_TRACKER_MARKER_Z_INDEX = 9;
  static readonly MAP_SELF_MARKER_Z_INDEX = 8;

  protected override m_titleId = 'MAP';
  protected m_trackerIconDesc = marker('');
  protected m_selfIconDesc = marker('');

  /** For the map to stand. */
  private m_wait!: Wait;
  /** There is none before the map stands. */
  private m_camera?: GoogleCamera;
  /** Of whom the panel tells, which needs no map. */
  private m_monitored: ITracker | null = null;
  /** Whose map it is, as long as it can be seen. */
  private m_tracker: ITracker | null = null;
  /** It stays when the page is left, and is there at once when that opens. None when nobody may watch the vehicle. */
  private m_trackerMark?: TrackerMark;
  private m_eventMark?: EventMark;
  private m_view = new View();
  /** What was shown when the page was left, and of which vehicle. */
  private m_left?: { tracker: ITracker | null; view: View };
  /** The map still shows another vehicle, event or route, or where the user had looked. */
  private m_isOfAnother = false;
  private m_phone?: PhoneMark;
  private m_descriptionTimer?: Timer;

  override onCreated(): void {
    super.onCreated();
    this.ui<Popup>('routeButtonPopupAtMap', true)!.followButton(this.ui('menuRouteButton')!);
    this.ui('removeRouteButton')!.on('vclick', () => this.removeRoute());
    this.getButton('getRoute1HButton').on('vclick', () => this.chooseRoute());
    // A tap counts a moment later. By then a slow phone may have brought the map up to date, and its buttons with it.
    this.getButton('watchRouteButton').on('vclick', () => this.watchRoute(!this.m_view.hasLine));
    this.getButton('watchTrackerButton').on('vclick', () => this.toggleFollowed('tracker'));
    this.getButton('watchSelfButton').on('vclick', () => this.toggleFollowed('phone'));
    const description = this.getButton('descriptionButton');
    description.on('vclick', () => this.describeButtons(description.getPressed()));
    this.ui('retryButton')!.on('vclick', () => this.open());
    this.getMap().prepare();
    this.m_wait = new Wait(this.getMap());
    // On a slow network the vehicle would be nothing but its arrow at first.
    new Image().src = this.m_trackerIconDesc.map.url!;
    const [header] = this.findJQ('header');
    const [panel, terms] = [this.jq('trackerPosInfo')[0], this.jq('mapDataTermsContainer')[0]];
    // By then the controls that follow the page have brought their sheets.
    whenDrawn(() => followCover(this.get$Dom()[0], header, panel, terms));
  }

  /** The header tells the name where no address is known. */
  setTracker(tracker: ITracker | null): void {
    this.jq('header').attr('data-name', tracker?.getName() ?? '');
    const mark = this.m_trackerMark;
    const isShown = tracker && tracker === mark?.tracker && tracker.getName() === mark.name;
    if (isShown && !tracker.getMonitoringBlocked()) return;
    mark?.remove();
    this.m_trackerMark = undefined;
  }

  /** Lets the page open with an event. "Back" leads to where the user came from. */
  showEventLog(event: IEventLog): void {
    Object.assign(this.m_view, { event, followed: undefined });
  }

  /** Shows a past route, now or when the page opens. */
  showRoute(route: IRoute): void {
    Object.assign(this.m_view, { route, followed: undefined });
    if (this.m_tracker) this.drawRoute(route);
  }

  /** The bubbles would cover what is looked at next, or lie half beside the map. */
  closeInfos(): void {
    for (const mark of [this.m_trackerMark, this.m_eventMark]) mark?.closeInfo();
  }

  removeRoute(): void {
    this.m_view.route = undefined;
    this.getMap().removeRoute();
    this.ui('removeRouteButton')!.setVisible(false);
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  override doActivate(move: PageMove): Outcome {
    const tracker = appDomain.app.getTracker()!;
    // Whoever could not leave the page sees it still.
    const isStill = this.getVisible();
    const left = this.m_left;
    if (this.isReturn(move) && tracker === left?.tracker) {
      const { event, route } = this.m_view;
      this.m_view = { ...left.view };
      if (event) this.showEventLog(event);
      if (route) this.showRoute(route);
    }
    const shown = ['event', 'route', 'followed'] as const;
    const isSame = tracker === left?.tracker && shown.every((what) => this.m_view[what] === left.view[what]);
    this.m_isOfAnother = left !== undefined && !isSame;
    this.m_left = undefined;
    this.setTracker(tracker);
    this.monitor(tracker);
    // A map that stands comes with its buttons.
    if (this.getMap().getMap()) {
      this.invalidateButtons(tracker);
      this.follow(this.m_view.followed);
    }
    if (isStill) this.open();
    return super.doActivate(move);
  }

  /** The page is drawn before its map is brought up to date, unless there is none, or it would show something else. */
  override postPageTransition(): void {
    if (this.m_isOfAnother || !this.getMap().getMap()) this.open();
    else
      whenDrawn(() => {
        if (this.getVisible()) this.open();
      });
  }

  override doDeactivate(): void {
    this.m_wait.end();
    this.m_left = { tracker: appDomain.app.getTracker(), view: { ...this.m_view } };
    this.leaveTracker();
    this.leavePhone();
    this.describeButtons(false);
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    const { hasLine } = this.m_view;
    this.leaveTracker();
    if (!tracker) return;
    this.m_view.hasLine = hasLine;
    this.monitor(tracker);
    this.open();
  }

  private open(): void {
    const [map, notice] = [this.getMap(), this.ui<Notice>('notice')!];
    // It measures the page, which after any change would be laid out for that alone.
    map.invalidateSize();
    notice.setVisible(false);
    this.m_wait
      .follow(map.load())
      .done(() => this.start())
      .fail(() => notice.tell([]));
  }

  /** The map stands. The user may have signed out meanwhile. */
  private start(): void {
    const tracker = appDomain.app.getTracker();
    if (!tracker || this.m_tracker) return;
    if (!this.m_camera) this.bindMap();
    this.m_tracker = tracker;
    if (tracker === this.m_monitored) {
      const icon = this.m_trackerIconDesc.map;
      this.m_trackerMark ??= new TrackerMark(
        this.createMarker(icon, tracker.getName(), Map.MAP_TRACKER_MARKER_Z_INDEX),
        tracker,
      );
      this.m_trackerMark.follow();
    }
    this.invalidateButtons(tracker);
    const { event, route, followed, hasLine } = this.m_view;
    if (event) this.showEvent(event);
    else if (route) this.drawRoute(route);
    this.follow(followed);
    if (hasLine) this.watchRoute(true, false);
  }

  private bindMap(): void {
    this.m_camera = this.getMap().getCamera()!;
    this.m_camera.on('clearWatch', () => this.follow());
  }

  /** Takes everything about the vehicle off the map. */
  private leaveTracker(): void {
    this.follow();
    this.removeRoute();
    this.watchRoute(false);
    this.m_view = new View();
    this.m_eventMark?.remove();
    this.m_eventMark = undefined;
    this.m_trackerMark?.rest();
    this.m_tracker = null;
    this.monitor(null);
  }

  private monitor(tracker: ITracker | null): void {
    if (tracker === this.m_monitored || tracker?.getMonitoringBlocked()) return;
    this.m_monitored?.setMonitoringEnabled(false);
    this.m_monitored = tracker;
    tracker?.setMonitoringEnabled(true);
  }

  private invalidateButtons(tracker: ITracker): void {
    const [isWatchable, hasRoutes] = [tracker.isWatchAvailable(), tracker.getRouteEnabled()];
    this.ui('watchSelfButton')!.setVisible(true);
    this.ui('watchTrackerButton')!.setVisible(isWatchable);
    this.ui('menuRouteButton')!.setVisible(isWatchable || hasRoutes);
    this.getButton('watchRouteButton').setVisible(isWatchable);
    this.getButton('getRoute1HButton').setVisible(hasRoutes);
    this.ui('backButton')!.setVisible(Boolean(this.m_view.event));
    this.ui('mainMenuButtonContainer')!.setVisible(!this.m_view.event);
  }

  private showEvent(event: IEventLog): void {
    const place = event.getGeoPos();
    const icon = (event.getCodeNameIcons() ?? event.getTypeIcons())?.map;
    if (!place?.isValid() || !icon) return;
    const marker = this.createMarker(icon, event.getName(), Map.MAP_EVENT_LOG_MARKER_Z_INDEX);
    marker.setPosition(place);
    this.m_camera!.fitObject(create(GeoObject, place), GoogleCamera.CAMERA_FIT_ZOOM);
    this.m_eventMark = new EventMark(marker, event);
  }

  private createMarker(icon: ImageFields, title: string, zIndex: number, clickable = true): IMapMarker {
    return this.getMap().createMarker({ icon, title, zIndex, clickable });
  }

  private drawRoute(route: IRoute): void {
    this.follow();
    this.getMap().removeRoute();
    this.getMap().showRoute(route);
    this.ui('removeRouteButton')!.setVisible(true);
  }

  private toggleFollowed(whom: Followed): void {
    this.follow(whom === this.m_view.followed ? undefined : whom);
  }

  /** Keeps the vehicle in view, if its tariff allows that, or the phone, or neither. */
  private follow(wanted?: Followed): void {
    const isAllowed = wanted !== 'tracker' || appDomain.app.getTracker()?.isWatchAvailable();
    const whom = isAllowed ? wanted : undefined;
    this.m_view.followed = whom;
    this.getButton('watchTrackerButton').setPressed(whom === 'tracker');
    this.getButton('watchSelfButton').setPressed(whom === 'phone');
    // Before the map is up to date there is nobody on it.
    if (!this.m_tracker) return;
    // A sheet that tells of another vehicle would seem to tell of this one.
    if (whom) deselectOthers(this.getMap());
    if (whom === 'tracker') this.m_camera?.watchObject(this.m_tracker, true, true, true);
    else if (whom === 'phone')
      this.m_camera?.watchObject(this.findPhone(), true, true, GoogleCamera.CAMERA_FIT_ZOOM);
    else this.m_camera?.clearWatch();
  }

  private findPhone(): PhoneMark {
    if (!this.m_phone) {
      const { name } = appDomain.app.getDeviceInfo();
      const marker = this.createMarker(this.m_selfIconDesc.map, name, Map.MAP_SELF_MARKER_Z_INDEX, false);
      this.m_phone = new PhoneMark(marker, () => this.onPhoneHidden());
    }
    return this.m_phone;
  }

  private onPhoneHidden(): void {
    this.leavePhone();
    if (this.m_view.followed === 'phone') this.follow();
    tellUser('GEOLOCATION_DENIED', 'ERROR');
  }

  private leavePhone(): void {
    this.m_phone?.remove();
    this.m_phone = undefined;
  }

  /** Draws the way that the vehicle goes. Unless he follows the vehicle, the user sees the whole of it. */
  private watchRoute(isOn: boolean, isCentred = this.m_view.followed !== 'tracker'): void {
    this.getMap().removeWatchedRoute();
    const tracker = this.m_tracker;
    tracker?.setWatch(isOn);
    // Who taps before the map is up to date gets his line with it.
    const isWatched = tracker ? tracker.getWatch() : isOn;
    this.m_view.hasLine = isWatched;
    this.getButton('watchRouteButton').setPressed(isWatched);
    if (!tracker || !isWatched) return;
    const route = appDomain.app.getCurrentRouteManager().getRoutes().getItem(tracker.getImei())!;
    this.getMap().watchRoute(route, isCentred);
  }

  private chooseRoute(): void {
    this.leadTo<IRouteRequest>('routeRequestPage', (page) => page.setTracker(appDomain.app.getTracker()));
  }

  private describeButtons(isOn: boolean): void {
    cancel(this.m_descriptionTimer);
    this.getButton('descriptionButton').setPressed(isOn);
    for (const label of this.findUI('[data-description-label=true]')) label.setVisible(isOn);
    if (isOn) this.m_descriptionTimer = after(DESCRIPTION_TIME, () => this.describeButtons(false));
  }

  /** Those of the route menu lie above the page. */
  private getButton(id: string): Button {
    return this.ui<Button>(id, true)!;
  }

  private getMap(): GoogleMapControl {
    return this.ui<GoogleMapControl>('map')!;
  }
}

export type IMap = Map;
