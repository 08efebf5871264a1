import type { ITrackerView } from '#core/layers/trackers/google/TrackerView';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import { isInShortStatus } from '#core/ui/trackers/isInShortStatus';
import type { TrackerPosInfoControl } from '#core/ui/trackers/TrackerPosInfoControl';
import type { TrackerStatusControl } from '#core/ui/trackers/TrackerStatusControl';

/**
 * What a vehicle on the map does, how it is, and the way to its commands. It is kept fresh as long as it can be
 * seen. It tells of "close".
 */
export class TrackerViewControl extends BaseUIControl {
  static {
    Classes.createClass(TrackerViewControl, 'core.ui.TrackerViewControl');
  }

  private m_view?: ITrackerView;

  override onCreated(): void {
    super.onCreated();
    this.getStatus().setFilter(isInShortStatus);
    this.ui('trackerCommandsButton')!.on('vclick', () => this.showCommands());
    this.ui('closeInfoButton')!.on('vclick', () => this.setVisible(false));
  }

  override setVisible(visible: boolean, first?: boolean): void {
    const wasVisible = this.m_visible;
    super.setVisible(visible, first);
    if (visible === wasVisible || !this.m_view) return;
    this.setFresh(visible);
    if (!visible) this.trigger('close');
  }

  /** Whoever leaves the page does not see the box any more. */
  override notifyParentHide(): void {
    super.notifyParentHide();
    this.setFresh(false);
  }

  override notifyParentShow(): void {
    super.notifyParentShow();
    this.setFresh(this.m_visible);
  }

  getView(): ITrackerView | undefined {
    return this.m_view;
  }

  setView(view: ITrackerView): void {
    if (view === this.m_view) return;
    this.m_view = view;
    const tracker = view.getDataModel();
    this.ui<Label>('nameLabel')!.setText(tracker.getName());
    this.ui<TrackerPosInfoControl>('trackerPosInfo')!.setTracker(tracker);
    this.getStatus().setTracker(tracker);
    this.setFresh(this.m_visible);
  }

  private setFresh(isFresh: boolean): void {
    this.getStatus().setAutoReload(isFresh);
    if (isFresh) this.getStatus().load();
  }

  /** The page of commands is about the selected vehicle. */
  private showCommands(): void {
    const { app } = appDomain;
    app.setTracker(this.m_view!.getDataModel());
    app.getUIManager().findPageContainer()!.setActivePageId('trackerCommandListPage');
  }

  private getStatus(): TrackerStatusControl {
    return this.ui<TrackerStatusControl>('trackerShortStatusControl')!;
  }
}

export type ITrackerViewControl = TrackerViewControl;
