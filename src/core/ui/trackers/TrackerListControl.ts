import type { IImageTileset } from '#core/resources/IImageTileset';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { LoadedListControl } from '#core/ui/common/LoadedListControl';

/** A list of what the service tells of one tracker. There has to be one when it is loaded. */
export abstract class TrackerListControl<T> extends LoadedListControl<T> {
  static {
    Classes.createClass(TrackerListControl, 'core.ui.TrackerListControl');
  }

  private m_tracker: ITracker | null = null;

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  /** Another tracker empties the list, until it is loaded. */
  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.clear();
  }

  protected override reload(): void {
    if (this.m_tracker) super.reload();
  }
}

/** The classes that give a row the icon of what it is about. */
export const getIconCss = (icons: IImageTileset | undefined): string =>
  `halvern-ListRow-Icon halvern-${icons?.faIcon?.style ?? 'gear'}-Icon`;
