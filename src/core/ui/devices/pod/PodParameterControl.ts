import { CallbackList } from '#core/base/CallbackList';
import { CommandHelper } from '#core/devices/pod/CommandHelper';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { TextInput } from '#core/ui/common/TextInput';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import { IntValidator } from '#core/validators/IntValidator';
import { NumberValidator } from '#core/validators/NumberValidator';

/** Which part of which setting of the tracker is to be read. */
interface ParameterRequest {
  id: number;
  offset: number;
  /** In bytes. */
  size: number;
}

interface ParameterChange extends ParameterRequest {
  /** The new bytes, the lowest first: as many as the value needs, and no fewer than `size`. */
  values: number[];
}

const MAX_VALUE = 0xffff;

const VALIDATORS = {
  pIdInput: new IntValidator(1, MAX_VALUE),
  pOffsetInput: new IntValidator(0, MAX_VALUE),
  pSizeInput: new IntValidator(1, MAX_VALUE),
  pValueInput: new NumberValidator(1, 6),
};

type FieldId = keyof typeof VALIDATORS;

/** A form that names a setting of the tracker, to be read or written. */
export class PodParameterControl extends BaseUIControl {
  static {
    Classes.createClass(PodParameterControl, 'core.ui.devices.pod.PodParameterControl');
  }

  private readonly m_cbGet = new CallbackList<[ParameterRequest]>();
  private readonly m_cbSet = new CallbackList<[ParameterChange]>();

  override onCreated(): void {
    super.onCreated();
    for (const [id, validator] of Object.entries(VALIDATORS)) {
      const field = this.getField(id as FieldId);
      field.setValidator(validator);
      field.on(ValidatorEvent.VALIDATE, () => this.updateButtons());
    }
    this.updateButtons();
    this.ui('pGetButton')!.on('vclick', () => this.m_cbGet.fire(this.readRequest()));
    this.ui('pSetButton')!.on('vclick', () => this.m_cbSet.fire(this.readChange()));
    this.ui('pCancelButton')!.on('vclick', () => this.trigger('cancelled'));
  }

  addGetParameterCB(listener: (request: ParameterRequest) => void): void {
    this.m_cbGet.addOnce(listener);
  }

  removeGetParameterCB(listener: (request: ParameterRequest) => void): void {
    this.m_cbGet.remove(listener);
  }

  addSetParameterCB(listener: (change: ParameterChange) => void): void {
    this.m_cbSet.addOnce(listener);
  }

  removeSetParameterCB(listener: (change: ParameterChange) => void): void {
    this.m_cbSet.remove(listener);
  }

  private updateButtons(): void {
    const isPlaceValid = (['pIdInput', 'pOffsetInput', 'pSizeInput'] as const).every((id) =>
      this.getField(id).getIsValid(),
    );
    this.ui('pGetButton')!.setDisabled(!isPlaceValid);
    this.ui('pSetButton')!.setDisabled(!isPlaceValid || !this.getField('pValueInput').getIsValid());
  }

  private readRequest(): ParameterRequest {
    return {
      id: this.readNumber('pIdInput'),
      offset: this.readNumber('pOffsetInput'),
      size: this.readNumber('pSizeInput'),
    };
  }

  private readChange(): ParameterChange {
    const request = this.readRequest();
    const values = CommandHelper.toLittleEndian(this.readNumber('pValueInput'), request.size);
    return { ...request, values };
  }

  /** What stands behind the point of a value is left out. */
  private readNumber(id: FieldId): number {
    return Number.parseInt(this.getField(id).getText(), 10);
  }

  private getField(id: FieldId): TextInput {
    return this.ui<TextInput>(id)!;
  }
}

export type IPodParameterControl = PodParameterControl;
