import { Classes } from '#core/system/Classes';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { BaseValidator } from './BaseValidator';

/** The profile id of one of the user's trackers. */
export class TrackerProfileExistsValidator extends BaseValidator<[id: string | number]> {
  static {
    Classes.createClass(TrackerProfileExistsValidator, 'core.validators.TrackerProfileExistsValidator');
  }

  constructor(private readonly m_trackerManager: ITrackerManager) {
    super();
  }

  protected override accepts(id: string | number): boolean {
    return this.m_trackerManager.getTrackerByProfileId(String(id)) !== undefined;
  }
}
