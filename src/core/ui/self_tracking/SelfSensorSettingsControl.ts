import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { TextInput } from '#core/ui/common/TextInput';

/** How often accelerometer and compass are read. */
export class SelfSensorSettingsControl extends BaseUIControl {
  static {
    Classes.createClass(SelfSensorSettingsControl, 'core.ui.self_tracking.SelfSensorSettingsControl');
  }

  private m_selfTracker?: ISelfTracker;

  getSelfTracker(): ISelfTracker | undefined {
    return this.m_selfTracker;
  }

  /** Shows the periods of this tracker's sensors. */
  setSelfTracker(selfTracker: ISelfTracker): void {
    this.m_selfTracker = selfTracker;
    for (const [input, sensor] of this.getFields()) input.setText(String(sensor.getFrequency()));
  }

  /** What begins with no number leaves the period as it was. */
  save(): void {
    for (const [input, sensor] of this.getFields()) sensor.setFrequency(Number.parseInt(input.getText(), 10));
  }

  private getFields() {
    const tracker = this.m_selfTracker;
    if (!tracker) return [];
    return [
      [this.ui<TextInput>('accelerometerFrequencyInput')!, tracker.getAccelerometerSensor()],
      [this.ui<TextInput>('compassFrequencyInput')!, tracker.getCompassSensor()],
    ] as const;
  }
}

export type ISelfSensorSettingsControl = SelfSensorSettingsControl;
