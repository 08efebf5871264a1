import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import type { TextInput } from '#core/ui/common/TextInput';
import { TextValidator } from '#core/validators/TextValidator';

/** The service keeps fewer letters of a name. */
const MAX_LENGTH = 1024;

/** The form for a trip's name, and whether it was a business trip. */
export class TripDetailsEditorControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(TripDetailsEditorControl, 'core.ui.trip_events.TripDetailsEditorControl');
  }

  private m_trip?: ScoreDetailsCrm;

  override onCreated(): void {
    super.onCreated();
    this.getField().setValidator(new TextValidator());
    this.getField().on('input change', () => this.validate());
  }

  getTrip(): ScoreDetailsCrm | undefined {
    return this.m_trip;
  }

  setTrip(trip?: ScoreDetailsCrm): void {
    this.m_trip = trip;
    // Nobody finds the name of a trip that was taken away.
    if (!trip) this.fill();
  }

  getName(): string {
    return this.getField().getText();
  }

  getIsBusiness(): boolean {
    return this.getCheckbox().getSelected();
  }

  /** Shows the trip as it is, without what was edited and not saved. */
  fill(): void {
    this.getField().setText(this.m_trip?.getComment());
    this.getCheckbox().setSelected(Boolean(this.m_trip?.getTripType()));
    this.validate();
  }

  /** A trip can do without a name, though its field asks for one. One that was taken away can't be saved. */
  override doValidate(): boolean {
    const isValid = Boolean(this.m_trip) && this.getName().length < MAX_LENGTH;
    this.ui('saveButton')!.setDisabled(!isValid);
    return isValid;
  }

  private getField(): TextInput {
    return this.ui<TextInput>('nameInput')!;
  }

  private getCheckbox(): Checkbox {
    return this.ui<Checkbox>('businessTripCB')!;
  }
}

export type ITripDetailsEditorControl = TripDetailsEditorControl;
