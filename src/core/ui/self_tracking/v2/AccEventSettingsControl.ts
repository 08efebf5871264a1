import type { IAccEventProps } from '#core/self_tracking/v2/AccEventProps';
import { Classes } from '#core/system/Classes';
import { setOptions } from '#core/ui/common/optionSets';
import { AccEventSettings } from '#core/ui/self_tracking/AccEventSettings';

/** Edits when something on a trip is an event. */
export class AccEventSettingsControl extends AccEventSettings<IAccEventProps> {
  static {
    Classes.createClass(AccEventSettingsControl, 'core.ui.self_tracking.v2.AccEventSettingsControl');
    setOptions(AccEventSettingsControl, { default: { skin: 'v2AccEventSettingsControl' } });
  }

  protected readonly m_wholeNumbers = {
    averagingWindowInput: 'AveragingWindowMS',
    cooldownInput: 'CooldownMS',
  } as const;
}

export type IAccEventSettingsControl = AccEventSettingsControl;
