import { ApplicationEvent } from '#core/application/IApplication';
import { when } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { watchFor } from '#core/collections/watchFor';
import { Images } from '#core/resources/Images';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import { showText } from '#core/ui/common/showText';
import { StringUtils } from '#core/utils/StringUtils';

/** What changes a row and its place. */
const SHOWN = ['getName', 'getMonitoringBlocked', 'loadFromData'] as const;

/** The user's trackers by name. What a tap on one does is up to the page. */
export class TrackerChooserControl extends BaseUIControl {
  static {
    Classes.createClass(TrackerChooserControl, 'core.ui.TrackerChooserControl');
  }

  private m_trackers?: IHashTableCollection<ITracker>;
  private readonly m_invalidateEmpty = () => this.invalidateEmpty();

  override onCreated(): void {
    super.onCreated();
    const { app } = appDomain;
    this.getList().setRenderer(renderTracker);
    this.getList().addItemsWatch(SHOWN);
    app.on(ApplicationEvent.APP_CHANGE_USER, () => this.onAppChangeUser());
    this.onAppChangeUser();
  }

  /** Shows the trackers as they are now, and those that come or go from now on. */
  fillTrackers(): void {
    this.setTrackers(appDomain.app.getTrackerManager().getTrackers());
  }

  /**
   * The last user's trackers go at once; those of the new one come when they and their tariffs are loaded. A
   * page that isn't shown by then asks for them when it is opened.
   */
  private onAppChangeUser(): void {
    const { app } = appDomain;
    const trackerManager = app.getTrackerManager();
    this.setTrackers(undefined);
    when(trackerManager.checkLoaded(), app.getRateManager().checkLoaded()).done(() => {
      const isPresent = trackerManager === app.getTrackerManager();
      if (isPresent && this.getParentPage()?.getVisible()) this.fillTrackers();
    });
  }

  private setTrackers(trackers: IHashTableCollection<ITracker> | undefined): void {
    this.m_trackers?.offCBChange(this.m_invalidateEmpty);
    this.m_trackers = trackers;
    trackers?.onCBChange(this.m_invalidateEmpty);
    this.getList().setDataProvider(trackers, { sort: compareNames });
    this.invalidateEmpty();
  }

  /** Nobody reads that he has no trackers before they are loaded. */
  private invalidateEmpty(): void {
    const manager = appDomain.app.getTrackerManager();
    const isEmpty = manager.checkLoaded().state() === 'resolved' && !manager.getTrackers().getLength();
    this.getList().setVisible(!isEmpty);
    this.ui('emptyTrackersListMessage')?.setVisible(isEmpty);
  }

  private getList(): List<ITracker> {
    return this.ui<List<ITracker>>('list')!;
  }
}

const compareNames = watchFor(SHOWN, (a: ITracker, b: ITracker) =>
  StringUtils.compareNoCase(a.getName(), b.getName()),
);

function renderTracker(tracker: ITracker, $row: JQuery): void {
  const icon = Images.get(`CarType${tracker.getCarType()}`, 'CarTypeDefault')?.faIcon?.style;
  $row.find('#icon').attr('class', `halvern-ListRow-Icon halvern-${icon}-Icon`);
  $row.find('#name').text(tracker.getName());
  showText($row.find('#blocked'), tracker.getMonitoringBlocked() ? Strings.get('TRACKER_BLOCKED') : '');
}

export type ITrackerChooserControl = TrackerChooserControl;
