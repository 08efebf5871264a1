import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { TextInput } from '#core/ui/common/TextInput';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import { TrackerNameValidator } from '#core/validators/TrackerNameValidator';

/** The field for the selected tracker's name, with the button that saves a valid one. */
export class CabinetTrackerEditorControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(CabinetTrackerEditorControl, 'core.ui.CabinetTrackerEditorControl');
  }

  private m_tracker: ITracker | null = null;

  override onCreated(): void {
    super.onCreated();
    this.getField().on(ValidatorEvent.VALIDATE, () => this.validate());
    this.getField().setValidator(new TrackerNameValidator());
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    this.m_tracker = tracker;
    this.validate();
  }

  /** What was typed, to be saved. */
  getName(): string {
    return this.getField().getText();
  }

  fill(): void {
    this.getField().setText(this.m_tracker?.getName());
    this.validate();
  }

  /** The tracker may leave the account while its name is typed. */
  override doValidate(): boolean {
    const isValid = Boolean(this.m_tracker) && this.getField().getIsValid();
    this.ui('saveButton')!.setDisabled(!isValid);
    return isValid;
  }

  private getField(): TextInput {
    return this.ui<TextInput>('trackerNameInput')!;
  }
}

export type ICabinetTrackerEditorControl = CabinetTrackerEditorControl;
