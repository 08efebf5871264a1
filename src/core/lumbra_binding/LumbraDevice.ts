import { type Outcome, resolved } from '#core/base/Deferred';
import type { RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { whileWanted } from '#core/net/whileWanted';
import { Classes } from '#core/system/Classes';
import { OwnedManager } from '#core/user/OwnedManager';
import { isTrue } from '#core/utils/isTrue';
import { type Listed, toList } from '#core/utils/toList';

/** A kind of part that a tag can be fixed to. */
export interface LumbraComponent {
  codename: string;
  name: string;
  /** What to do before the binding starts. */
  prestartcomment?: string;
}

export interface LumbraBindingStatus {
  isFinished: boolean;
  isFailed: boolean;
}

type Result<D extends unknown[]> = Outcome<D, RequestFailure>;

/** A wireless tag on its way to the unit of a vehicle. */
export class LumbraDevice extends OwnedManager {
  static {
    Classes.createClass(LumbraDevice, 'core.lumbra_binding.LumbraDevice');
  }

  private m_blockImei = '';
  private m_component?: LumbraComponent;
  private m_allComponents: readonly LumbraComponent[] = [];
  private m_address = '';
  private m_isIgnitionStarted = false;
  private m_isBound?: LumbraBindingStatus;
  private m_bindingId = '';
  /** Changes with each tag. */
  private m_tag = {};

  /** Of the unit that gets the tag. */
  getBlockImei(): string {
    return this.m_blockImei;
  }

  /** Nobody knows the ignition of a unit that was not asked yet. */
  setBlockImei(imei: string): void {
    this.m_tag = {};
    this.m_blockImei = imei;
    this.m_isIgnitionStarted = false;
  }

  getComponent(): LumbraComponent | undefined {
    return this.m_component;
  }

  setComponent(component: LumbraComponent | undefined): void {
    this.m_component = component;
  }

  loadAllComponents(): Result<[readonly LumbraComponent[]]> {
    type Reply = { components?: { component?: Listed<LumbraComponent> } | '' };
    return this.ask<Reply>(urls.LUMBRA_COMPONENTS).then(({ components }) => {
      this.m_allComponents = toList(components ? components.component : undefined);
      return this.m_allComponents;
    });
  }

  getAllComponents(): readonly LumbraComponent[] {
    return this.m_allComponents;
  }

  getAddress(): string {
    return this.m_address;
  }

  setAddress(address: string): void {
    this.m_address = address;
  }

  /** Tells the service which tag comes to which unit. What is told of the one before says nothing about it. */
  register(): Result<[string]> {
    this.m_tag = {};
    const fields = { imei: this.m_blockImei, address: this.m_address, codename: this.m_component?.codename };
    const request = this.ask<{ lumbrabindingid: string }>(urls.LUMBRA_DEVICE_REGISTER_URL, fields);
    return request.then(({ lumbrabindingid }) => {
      this.m_bindingId = lumbrabindingid;
      this.m_isBound = undefined;
      return lumbrabindingid;
    });
  }

  getIsIgnitionStarted(): boolean {
    return this.m_isIgnitionStarted;
  }

  checkIsIgnitionStarted(): Result<[boolean]> {
    this.m_isIgnitionStarted = false;
    const request = this.ask<{ ignition?: string }>(urls.LUMBRA_IGNITION_CHECK_URL, {
      imei: this.m_blockImei,
    });
    return request.then(({ ignition }) => {
      this.m_isIgnitionStarted = isTrue(ignition);
      return this.m_isIgnitionStarted;
    });
  }

  getBindingId(): string {
    return this.m_bindingId;
  }

  /** A tag that is bound needs nothing more. */
  bindStart(): Result<[LumbraBindingStatus | true]> {
    if (this.m_isBound?.isFinished) return resolved(this.m_isBound);
    return this.ask(urls.LUMBRA_DEVICE_BIND_START_URL, { id: this.m_bindingId }).then(() => true as const);
  }

  /** What the last check has told. */
  getIsBound(): LumbraBindingStatus | undefined {
    return this.m_isBound;
  }

  checkIsBound(): Result<[LumbraBindingStatus]> {
    if (this.m_isBound?.isFinished) return resolved(this.m_isBound);
    type Reply = { lumbrabinding?: { isfinished?: string; isfailed?: string } };
    const request = this.ask<Reply>(urls.LUMBRA_DEVICE_BIND_CHECK_URL, { id: this.m_bindingId });
    return request.then(({ lumbrabinding: { isfinished, isfailed } = {} }) => {
      this.m_isBound = { isFinished: isTrue(isfinished), isFailed: isTrue(isfailed) };
      return this.m_isBound;
    });
  }

  private ask<Reply>(url: string, fields?: RequestData): Outcome<[Reply, ...unknown[]], RequestFailure> {
    const tag = this.m_tag;
    return whileWanted(this.askService<Reply>(url, fields), () => tag === this.m_tag);
  }
}

export type ILumbraDevice = LumbraDevice;
