import type { Outcome } from '#core/base/Deferred';
import type { LumbraComponent } from '#core/lumbra_binding/LumbraDevice';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/Notice';
import type { TextInput } from '#core/ui/common/TextInput';
import { tellLoadFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import { LumbraAddressValidator } from '#core/validators/LumbraAddressValidator';

/** First step: which tag it is, and what it is fixed to. */
export class LumbraChooserControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(LumbraChooserControl, 'core.ui.lumbra_binding.LumbraChooserControl');
  }

  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    this.getField().setValidator(new LumbraAddressValidator());
    this.getField().on(ValidatorEvent.VALIDATE, () => this.validate());
    this.getList().setRenderer(({ name }, $row) => void $row.find('#name').text(name));
    this.getList().addCBSelectedItem(() => this.validate());
    this.getList().findJQ('[role=listbox]').attr('aria-required', 'true');
    this.ui('retryButton')!.on('vclick', () => this.load());
    this.validate();
  }

  /** Begins with another tag. */
  refresh(): Outcome<[readonly LumbraComponent[]], RequestFailure> {
    this.getField().setText('');
    this.getList().setSelectedItem(undefined);
    this.findJQ('[aria-invalid]').attr('aria-invalid', 'false');
    return this.load();
  }

  commit(): Outcome<[string], RequestFailure> {
    const device = getDevice();
    device.setAddress(this.getField().getText());
    device.setComponent(this.getList().getSelectedItem());
    return device.register();
  }

  override doValidate(): boolean {
    return Boolean(this.getList().getSelectedItem()) && this.getField().getIsValid();
  }

  private load(): Outcome<[readonly LumbraComponent[]], RequestFailure> {
    const request = getDevice().loadAllComponents();
    const load = this.m_wait
      .follow(request)
      .done(() => this.fill())
      .fail((...failure) => this.fill(failure));
    this.fill();
    tellLoadFailure(this, load);
    return request;
  }

  /** What the user has chosen stays chosen when the kinds come once more. */
  private fill(failure?: RequestFailure): void {
    const [list, notice] = [this.getList(), this.ui<Notice>('notice')!];
    const kinds = getDevice().getAllComponents();
    const chosen = list.getSelectedItem()?.codename;
    list.setDataProvider(kinds);
    list.setSelectedItem(kinds.find(({ codename }) => codename === chosen));
    if (kinds.length || this.m_wait.getIsOn()) notice.setVisible(false);
    else notice.tell(failure);
    this.validate();
  }

  private getField(): TextInput {
    return this.ui<TextInput>('addressInput')!;
  }

  private getList(): List<LumbraComponent> {
    return this.ui<List<LumbraComponent>>('componentList')!;
  }
}

const getDevice = () => appDomain.app.getLumbraDevice();

export type ILumbraChooserControl = LumbraChooserControl;
