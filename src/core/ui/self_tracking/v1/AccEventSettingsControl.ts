import type { IAccEventProps } from '#core/self_tracking/v1/AccEventProps';
import { Classes } from '#core/system/Classes';
import { setOptions } from '#core/ui/common/optionSets';
import { AccEventSettings } from '#core/ui/self_tracking/AccEventSettings';

/** Edits when the phone has felt an event, and how it is recorded. */
export class AccEventSettingsControl extends AccEventSettings<IAccEventProps> {
  static {
    Classes.createClass(AccEventSettingsControl, 'core.ui.self_tracking.v1.AccEventSettingsControl');
    setOptions(AccEventSettingsControl, { default: { skin: 'v1AccEventSettingsControl' } });
  }

  protected readonly m_wholeNumbers = {
    intervalOfAveragingOfAccInput: 'IntervalOfAveragingOfAcc',
    captureTimeInput: 'CaptureTimeMS',
    cooldownInput: 'CooldownMS',
    intervalOfAveragingInput: 'IntervalOfAveraging',
  } as const;
}

export type IAccEventSettingsControl = AccEventSettingsControl;
