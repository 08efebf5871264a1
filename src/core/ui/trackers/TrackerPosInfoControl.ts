import $ from 'jquery';
import type { Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { findAddress } from '#core/geo/geocoders/findAddress';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Images } from '#core/resources/Images';
import { Strings } from '#core/resources/Strings';
import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { TrackerMovementStatus } from '#core/trackers/TrackerMovementStatus';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import { setOptions } from '#core/ui/common/optionSets';
import { after } from '#platform/clock';

/** What changes what the panel shows. */
const WATCHED = ['setRoutePoint', 'getMovementStatus'] as const;

/** Milliseconds until an address that was not to be had is searched for again. */
const RETRY_TIME = 20_000;

/** In any other state there is no place to tell, though the tracker may know its last one. */
const IN_SIGHT: TrackerMovementStatus[] = [
  TrackerMovementStatus.MOVEMENT,
  TrackerMovementStatus.STOP,
  TrackerMovementStatus.PARKING,
];

/** Where a tracker is and what it does, live: its state, speed and address, and the time of that position. */
export class TrackerPosInfoControl extends BaseUIControl {
  static {
    Classes.createClass(TrackerPosInfoControl, 'core.ui.TrackerPosInfoControl');
    setOptions(TrackerPosInfoControl, {
      map: { css: 'halvern-TrackerPosInfoControl-Map', skin: 'trackerPosInfoMap' },
    });
  }

  static readonly TRACKER_POS_INFO_ICONS: Record<TrackerMovementStatus, string> = {
    [TrackerMovementStatus.NO_DATA]: 'TrackerStatusNoData',
    [TrackerMovementStatus.MONITORING_BLOCKED]: 'TrackerStatusMonitoringBlocked',
    [TrackerMovementStatus.MOVEMENT]: 'TrackerStatusMovement',
    [TrackerMovementStatus.STOP]: 'TrackerStatusStop',
    [TrackerMovementStatus.PARKING]: 'TrackerStatusParking',
    [TrackerMovementStatus.MONITORING_DISABLED]: 'TrackerStatusMonitoringDisabled',
  };
  /** Whether a vehicle that stands is shown as it is now, not as it was when it came there. */
  static readonly LAST_POINT: boolean = true;

  static {
    Consts.copyTo(TrackerPosInfoControl);
  }

  protected m_movementVisible = false;
  protected m_movementIconVisible = false;
  private m_tracker: ITracker | null = null;
  /** The latest search for an address; the answers of those before it are of no use any more. */
  private m_lookup?: Outcome;
  /** While nobody sees its page, nobody watches the tracker either: the panel keeps what it showed. */
  private readonly m_fill = () => {
    const isWatched = this.m_tracker?.getMovementStatus() !== TrackerMovementStatus.MONITORING_DISABLED;
    if (isWatched || this.isSeen()) this.fill();
  };

  override remove(): void {
    this.setTracker(null);
    super.remove();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    for (const name of WATCHED) WatchHelper.removeWatch(name, this.m_tracker, this.m_fill);
    this.m_tracker = tracker;
    for (const name of WATCHED) WatchHelper.addWatch(name, tracker, this.m_fill);
    this.clearAddress();
    this.fill();
  }

  private fill(): void {
    const status = this.m_tracker?.getMovementStatus() ?? TrackerMovementStatus.NO_DATA;
    const picture = TrackerPosInfoControl.TRACKER_POS_INFO_ICONS[status];
    this.m_$dom.attr('data-status', picture);
    this.jq('currentMovementIcon').attr('style', Images.get(picture)!.ui!.getStyle());
    this.ui('currentMovementIcon')?.setVisible(this.m_movementIconVisible);
    const point = this.m_tracker?.getRoutePoint();
    if (!point || !IN_SIGHT.includes(status)) this.showStatus(status);
    else this.showPoint((!TrackerPosInfoControl.LAST_POINT && point.startStatePoint) || point);
  }

  /** Why there is no position. */
  private showStatus(status: TrackerMovementStatus): void {
    this.show('currentMovement', Strings.get(`TRACKER_STATUS_NAME_${status}`));
    for (const id of ['lastPosPointTimeLabel', 'lastPointTimeLabel', 'speedLabel']) this.show(id, '');
    for (const id of ['speedLabelText', 'lastPointTimeTitle']) this.ui(id)?.setVisible(false);
    this.clearAddress();
  }

  private showPoint(point: IRoutePoint): void {
    this.show('currentMovement', Strings.get(`MOVEMENT_STATUS_NAME_${point.state}`), this.m_movementVisible);
    this.ui('currentMovementLabel')?.setVisible(this.m_movementVisible);
    const time = Strings.get('DATE_FORMAT_FULL', new Date(point.gpsTime * 1000));
    for (const id of ['lastPosPointTimeLabel', 'lastPointTimeLabel']) this.show(id, time);
    this.ui('lastPointTimeTitle')?.setVisible(true);
    const isMoving = point.state === RoutePointState.MOVEMENT;
    this.show('speedLabel', Strings.get('FORMAT_SPEED', point.speed), isMoving);
    this.ui('speedLabelText')?.setVisible(isMoving);
    this.makeUnitSmall();
    this.findAddress(point);
  }

  private makeUnitSmall(): void {
    const $speed = this.jq('speedLabel');
    const [, figure, unit] = /^([\d.,]*)(.*)/.exec($speed.text())!;
    $speed.text(figure).append($('<small>').text(unit));
  }

  private findAddress(point: IRoutePoint): void {
    const lookup = findAddress(point);
    this.m_lookup = lookup;
    const showAddress = (address?: string) => {
      if (lookup === this.m_lookup) this.show('addressLabel', address || Strings.get('ADDRESS_NOT_DEFINED'));
    };
    lookup
      .done((found) => showAddress(found.getFullAddress()))
      .fail(() => {
        showAddress();
        // A parked vehicle sends no new place to ask about. Once nobody watches it, nobody waits for its address.
        after(RETRY_TIME, () => {
          if (lookup === this.m_lookup && this.m_tracker?.getMonitoringEnabled()) this.findAddress(point);
        });
      });
  }

  private clearAddress(): void {
    this.m_lookup = undefined;
    this.show('addressLabel', '');
  }

  /** Each template has some of the labels. */
  private show(id: string, text: string, isVisible = true): void {
    const label = this.ui<Label>(id);
    label?.setText(text);
    label?.setVisible(isVisible);
  }
}

export type ITrackerPosInfoControl = TrackerPosInfoControl;
