import { findAddress } from '#core/geo/geocoders/findAddress';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { RefuelEditor } from '#core/refuel/RefuelEditor';
import { Classes } from '#core/system/Classes';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import type { TextArea } from '#core/ui/common/more/TextArea';
import type { TextInput } from '#core/ui/common/TextInput';
import { tellReason } from '#core/ui/common/tellFailure';
import { writeLocalTime } from '#core/utils/writeLocalTime';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import { TextValidator } from '#core/validators/TextValidator';
import { now } from '#platform/clock';

const MINUTE = 60_000;

const FIGURES = ['fuelAmountInput', 'fuelPriceInput'] as const;

/** What has to be filled in. */
const REQUIRED = ['fuelNameInput', ...FIGURES] as const;

/** The screen on which the driver notes a refuelling. Where it took place the service knows as a rule. */
export class RefuelingReport extends EditorPage {
  static {
    Classes.createClass(RefuelingReport, 'products.corvane.ui.RefuelingReport');
  }

  private m_editor?: RefuelEditor;
  /** Where the vehicle was at the time that the form holds. */
  private m_place?: GeoPoint;
  /** The address that was found; what the user writes himself stands. */
  private m_foundAddress = '';

  override onCreated(): void {
    super.onCreated();
    this.getField('fuelNameInput').setValidator(new TextValidator());
    for (const id of FIGURES) this.getField(id).setValidatorFunc(() => this.readNumber(id) > 0);
    this.on(ValidatorEvent.VALIDATE, () => this.updateButton());
    this.jq('timeInput').on('change', () => this.setTime(this.readTime()));
  }

  /** Whoever opens the page hands the editor over first, and has it shown by `loadFields`. */
  setRefuelEditor(editor: RefuelEditor): void {
    this.m_wait.end();
    this.m_editor = editor;
  }

  loadFields(): void {
    this.clear();
    this.jq('vehicleName').text(this.m_editor!.getTracker()?.getName() ?? '');
    const present = new Date(now());
    const text = writeLocalTime(present);
    this.jq('timeInput').attr('max', text).val(text);
    this.setTime(present);
  }

  /** Only who changes it has the time read from its field: an hour that comes twice when summer time ends is written alike. */
  private setTime(time?: Date): void {
    this.m_editor!.setEventDate(time);
    this.updateButton();
    this.findPlace();
  }

  private clear(): void {
    for (const id of [...REQUIRED, 'addressInput'] as const) this.getField(id).setText('');
    this.ui<TextArea>('descriptionInput')!.setText('');
    this.m_foundAddress = '';
    this.returnToTop();
  }

  protected override getTopic(): unknown {
    return this.m_wait.getIsOn() || (this.m_editor && !this.m_editor.getRefuelingId());
  }

  /** Wherever he was: it is the same refuelling until the next one is handed over. */
  protected override isReturn(): boolean {
    return true;
  }

  /** Whoever has no connection need not look for the fault in what he wrote. */
  protected override tellFailed(failure: RequestFailure): void {
    tellReason(failure, this);
  }

  protected override onSaveButtonClick(): void {
    const editor = this.m_editor!;
    // What an attempt before has left, and the user taken away again
    editor.setFields({ fuelDesc: undefined, address: undefined, lng: undefined, lat: undefined });
    editor.saveInputValues({
      fuelname: this.getField('fuelNameInput').getText(),
      fuelamount: this.readNumber('fuelAmountInput'),
      fuelprice: this.readNumber('fuelPriceInput'),
      fueldescription: this.ui<TextArea>('descriptionInput')!.getText(),
      longitude: this.m_place?.lng,
      latitude: this.m_place?.lat,
      address: this.getField('addressInput').getText(),
    });
    this.returnAfter(editor.sendToServer(), 'REFUELING_ADDED');
  }

  /** Asks where the vehicle was at that time. */
  private findPlace(): void {
    const editor = this.m_editor!;
    const time = editor.getEventDate();
    this.m_place = undefined;
    this.showFoundAddress('');
    if (!time) return;
    const isPresent = () => editor === this.m_editor && time === editor.getEventDate();
    editor.getRoutePointByTime().done((reply) => {
      if (!isPresent()) return;
      editor.setPointByTime(reply);
      if (reply.sample) this.m_place = editor.getPointByTime();
      findAddress(this.m_place).done((address) => {
        if (isPresent()) this.showFoundAddress(address.getFullAddress() ?? '');
      });
    });
  }

  private showFoundAddress(address: string): void {
    const field = this.getField('addressInput');
    if (field.getText() !== this.m_foundAddress) return;
    this.m_foundAddress = address;
    field.setText(address);
  }

  private updateButton(): void {
    const time = this.m_editor?.getEventDate();
    const isWhole = REQUIRED.every((id) => this.getField(id).getIsValid());
    this.ui('saveButton')!.setDisabled(!isWhole || !time || time.getTime() > now() + MINUTE);
  }

  private readTime(): Date | undefined {
    const text = String(this.jq('timeInput').val());
    return text ? new Date(text) : undefined;
  }

  private readNumber(id: (typeof FIGURES)[number]): number {
    return Number(this.getField(id).getText().replace(',', '.'));
  }

  private getField(id: (typeof REQUIRED)[number] | 'addressInput'): TextInput {
    return this.ui<TextInput>(id)!;
  }
}
