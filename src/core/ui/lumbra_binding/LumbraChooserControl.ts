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
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import { LumbraAddressValidator } from '#core/validators/LumbraAddressValidator';

/** First step: which tag it is, and what it is fixed to. */
export class LumbraChooserControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(LumbraChooserControl, 'core.ui.lumbra_binding.LumbraChooserControl');
  }

  /** What the list shows. */
  private m_kinds = '[]';

  override onCreated(): void {
    super.onCreated();
    this.getField().setValidator(new LumbraAddressValidator());
    this.getField().on(ValidatorEvent.VALIDATE, () => this.validate());
    this.getList().setRenderer(({ name }, $row) => void $row.find('#name').text(name));
    this.getList().addCBSelectedItem(() => this.validate());
    this.ui('retryButton')!.on('vclick', () => this.load());
    this.validate();
  }

  /** Begins with another tag. */
  refresh(): Outcome<[readonly LumbraComponent[]], RequestFailure> {
    this.getField().setText('');
    this.getList().setSelectedItem(undefined);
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
    const notice = this.ui<Notice>('notice')!;
    notice.setVisible(false);
    this.fill();
    this.showSpinner();
    return getDevice()
      .loadAllComponents()
      .always(() => {
        this.hideSpinner();
        this.fill();
      })
      .done((components) => void (components.length || notice.tell()))
      .fail((...failure) => {
        if (!getDevice().getAllComponents().length) notice.tell(failure);
        appDomain.app.getUIManager().alertHttpError(...failure);
      });
  }

  /** The same kinds once more leave the user's choice as it is. */
  private fill(): void {
    const components = getDevice().getAllComponents();
    const kinds = JSON.stringify(components);
    if (kinds !== this.m_kinds) this.getList().setDataProvider(components);
    this.m_kinds = kinds;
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
