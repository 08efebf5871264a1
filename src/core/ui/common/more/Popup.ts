import $ from 'jquery';
import { CallbackList } from '#core/base/CallbackList';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import { setOptions, states } from '#core/ui/common/optionSets';
import { UIUtils } from '#core/utils/UIUtils';
import { after, cancel, type Timer } from '#platform/clock';
import { getWindowSize, onOrientationChange } from '#platform/screen';

/** Hears that a pop-up shows; `first` when it is just made. */
type ShowListener = (first: boolean) => void;

/** Pixels that stay free below a pop-up. */
const SCREEN_EDGE = 8;

const HOST_CHANGES = ['setVisible', 'notifyParentShow', 'notifyParentHide'] as const;

/** Presses on the content of a pop-up: they close neither it nor another one. */
const pressesOnContent = new WeakSet<object>();

/**
 * Floats above the pages while its host can be seen. A tap elsewhere closes it a moment later; then it
 * stays closed until somebody opens it.
 */
export class Popup extends BaseUIControl {
  static {
    Classes.createClass(Popup, 'core.ui.common.Popup');
    setOptions(Popup, { default: { states: states({ disabled: 'halvern-Popup-Disabled' }) } });
  }

  static readonly GLOBAL_SELECTOR = 'body [data-i-page-container]';

  protected override m_disableChildren = true;
  /** Empty until it is looked for. */
  protected override m_$placementContainer: JQuery = $();
  protected m_placementContainerSelector?: string;
  protected m_placementContainerClass = 'global';
  protected m_host?: BaseUIControl;
  protected m_hostSelector?: string;
  protected m_autoHide = true;
  protected m_autoHideTimeout = 500;
  protected m_autoHideTimer?: Timer;
  /** A tap on the bare ground of the pop-up closes it too. */
  protected m_autoHideByClickSelf = true;
  protected m_autoHideByClickSelfAllElements = false;
  protected m_autoHideByClickSelfTimeout = 0;
  protected m_removeOnHide = false;
  /** What was asked for; the host decides as well. */
  protected m_manualVisible = true;
  protected m_cbShow?: CallbackList<Parameters<ShowListener>>;
  /** The id of the element under which the pop-up opens. */
  protected m_posHostId?: string;
  protected m_posPlacement = 'bottom';
  protected m_posOffsetX = 0;
  protected m_posOffsetY = 0;
  /** The id of a toggle on the same page that opens and closes the pop-up. */
  protected m_visibilityButtonId?: string;
  protected m_visibilityButton?: Button;

  private m_isListening = false;
  private m_ignoreTurns?: () => void;
  /** Opens the pop-up, and closes it by its own tap. */
  private m_opener?: BaseUIControl;

  private readonly m_onHostChange = () => this.updateVisible();
  private readonly m_onHostRemove = () => this.remove();
  private readonly m_onButtonPress = () => this.setVisible(this.m_visibilityButton!.getPressed());

  override onCreated(): void {
    super.onCreated();
    for (const name of HOST_CHANGES) WatchHelper.addWatch(name, this.m_host, this.m_onHostChange);
    WatchHelper.addWatch('remove', this.m_host, this.m_onHostRemove);
    this.updateVisible();
    if (this.m_visibilityButtonId) this.m_parentPage?.checkCreated().done(() => this.bindVisibilityButton());
  }

  override remove(): void {
    super.remove();
    for (const name of HOST_CHANGES) WatchHelper.removeWatch(name, this.m_host, this.m_onHostChange);
    WatchHelper.removeWatch('remove', this.m_host, this.m_onHostRemove);
    WatchHelper.removeWatch('setPressed', this.m_visibilityButton, this.m_onButtonPress);
    this.updateAutoHide();
  }

  getAutoHide(): boolean {
    return this.m_autoHide;
  }

  getAutoHideTimeout(): number {
    return this.m_autoHideTimeout;
  }

  getRemoveOnHide(): boolean {
    return this.m_removeOnHide;
  }

  getPlacementContainerSelector(): string | undefined {
    return this.m_placementContainerSelector;
  }

  getPlacementContainerClass(): string {
    return this.m_placementContainerClass;
  }

  get$PlacementContainer(): JQuery {
    return this.m_$placementContainer;
  }

  getHost(): BaseUIControl | undefined {
    return this.m_host;
  }

  getHostSelector(): string | undefined {
    return this.m_hostSelector;
  }

  addCBShow(listener: ShowListener): void {
    this.m_cbShow ??= new CallbackList();
    this.m_cbShow.addOnce(listener);
  }

  removeCBShow(listener: ShowListener): void {
    this.m_cbShow?.remove(listener);
  }

  override setVisible(visible: boolean, first = false): void {
    this.m_manualVisible = Boolean(visible);
    this.updateVisible(first);
  }

  /** The button opens and closes the pop-up, tells which, and leads the keyboard there, wherever it lies. */
  followButton(button: BaseUIControl): void {
    this.m_opener = button;
    this.updateVisible();
    button.on('vclick', () => {
      this.setVisible(!this.m_visible);
      if (!this.m_visible) return;
      const rows = this.findJQ('[tabindex="0"], button').get();
      rows.find((row) => row.getClientRects().length)?.focus();
    });
  }

  updateVisible(first = false): void {
    if (this.m_isRemoved) return;
    const wasVisible = this.m_visible;
    const isHostVisible = !this.m_host || UIUtils.isAllParentVisible(this.m_host, true);
    this.m_visible = this.m_manualVisible && isHostVisible;
    if (first || this.m_visible !== wasVisible) {
      this._setVisible(this.m_visible, first);
      if (this.m_visible) this.onShow(first);
    }
    if (first) return;
    this.m_opener?.get$Dom().attr('aria-expanded', `${this.m_visible}`);
    // The keyboard goes on from where it came from.
    if (!this.m_visible && this.m_$dom[0].contains(document.activeElement)) this.m_opener?.focus();
    if (this.m_autoHide && !this.m_visible) this.m_manualVisible = false;
    this.updateAutoHide();
    if (!this.m_manualVisible && this.m_visibilityButton?.getPressed())
      this.m_visibilityButton.setPressed(false);
    if (this.m_removeOnHide && wasVisible && !this.m_visible) this.remove();
  }

  onShow(first: boolean): void {
    this.m_cbShow?.fire(first);
    this.place();
    if (this.m_opener) this.growFrom(this.m_opener.get$Dom()[0]);
  }

  /** Moves the pop-up from where it is declared to where it can cover what it has to. */
  override initPlacement(): void {
    const $declared = this.m_$container?.parent() ?? $();
    const $around = $declared.length ? $declared : (this.m_host?.get$Dom() ?? $());
    const $page = $around.closest(BaseUIControl.PAGE_SELECTOR);
    this.m_parentPage = $page.iui();
    if (!this.m_$placementContainer.length) this.m_$placementContainer = this.findPlacement($around, $page);
    this.m_host ??= this.findHost();
    if (this.m_$placementContainer.length) super.initPlacement();
  }

  private findPlacement($around: JQuery, $page: JQuery): JQuery {
    const [selector, type] = [this.m_placementContainerSelector, this.m_placementContainerClass];
    if (selector === 'parentPage' || type === 'parentPage') return $page;
    if (selector === 'global' || type === 'global') return $(Popup.GLOBAL_SELECTOR).first();
    if (selector) return $(selector).first();
    if (type === 'Page') return $page;
    return $around.closest(type === 'PageContainer' ? '[data-i-page-container]' : `[data-class="${type}"]`);
  }

  private findHost(): BaseUIControl | undefined {
    if (this.m_hostSelector === 'parentPage') return this.m_parentPage;
    return (this.m_hostSelector ? $(this.m_hostSelector) : this.m_$placementContainer).iui();
  }

  private bindVisibilityButton(): void {
    this.m_visibilityButton = this.m_parentPage!.ui<Button>(this.m_visibilityButtonId!);
    this.m_opener = this.m_visibilityButton;
    WatchHelper.addWatch('setPressed', this.m_visibilityButton, this.m_onButtonPress);
    this.updateVisible();
  }

  /** Puts the pop-up under its element, unless somebody else places it. */
  private place(): void {
    const id = this.m_posHostId;
    if (!id || this.m_cbShow) return;
    const element = this.m_parentPage?.jq(id)[0] ?? document.getElementById(id);
    if (!element) return;
    const height = this.m_posPlacement === 'bottom' ? element.offsetHeight : 0;
    const pos = { x: this.m_posOffsetX, y: this.m_posOffsetY + height };
    const origin = { x: 0, y: 0 };
    UIUtils.uiLocalToGlobal(pos, element);
    UIUtils.uiLocalToGlobal(origin, this.m_$dom.parent());
    this.m_$dom.css({ position: 'absolute', left: pos.x - origin.x });
    // Near the end of the screen it stands higher, so that all of it can be reached.
    const lowest = getWindowSize().height - this.m_$dom[0].offsetHeight - SCREEN_EDGE;
    this.m_$dom.css('top', Math.min(pos.y, lowest) - origin.y);
  }

  /** Tells the style sheet where the button stands, as seen from the pop-up. */
  private growFrom(button: Element): void {
    const { left, top, width, height } = button.getBoundingClientRect();
    const own = this.m_$dom[0].getBoundingClientRect();
    const origin = `${left + width / 2 - own.left}px ${top + height / 2 - own.top}px`;
    this.m_$dom[0].style.transformOrigin = origin;
  }

  /** Drops the timer of the last tap, and listens for taps only while the pop-up shows. */
  private updateAutoHide(): void {
    cancel(this.m_autoHideTimer);
    const isNeeded = this.m_autoHide && this.m_visible && !this.m_isRemoved;
    if (isNeeded === this.m_isListening) return;
    this.m_isListening = isNeeded;
    const mine = `.popup${this.m_uid}`;
    if (!isNeeded) {
      this.m_$dom.add(document as unknown as HTMLElement).off(mine);
      this.m_ignoreTurns?.();
      return;
    }
    // On a phone that is turned, the button stands elsewhere.
    this.m_ignoreTurns = onOrientationChange(() => this.place());
    const taps = `vmousedown${mine} vclick${mine}`;
    this.m_$dom.on(taps, (event) => this.onPressInside(event));
    $(document).on(taps, (event) => this.onPress(event));
    this.m_$dom.on(`focusout${mine}`, (event) => this.onFocusOut(event.originalEvent as FocusEvent));
    $(document).on(`keydown${mine}`, ({ key }) => {
      if (key === 'Escape') this.setVisible(false);
    });
  }

  /** The keyboard goes on elsewhere. */
  private onFocusOut({ relatedTarget }: FocusEvent): void {
    const next = relatedTarget as Element | null;
    const isOpener = next && this.m_opener?.get$Dom()[0].contains(next);
    if (next && !isOpener && !this.m_$dom[0].contains(next)) this.setVisible(false);
  }

  private onPressInside(event: JQuery.TriggeredEvent): void {
    const isOnGround = this.m_autoHideByClickSelfAllElements || event.target === this.m_$dom[0];
    if (this.m_autoHideByClickSelf && isOnGround) return;
    pressesOnContent.add(event);
    cancel(this.m_autoHideTimer);
  }

  private onPress(event: JQuery.TriggeredEvent): void {
    if (pressesOnContent.has(event) || this.m_opener?.get$Dom()[0].contains(event.target)) return;
    const isInside = this.m_$dom[0].contains(event.target);
    // Gone while the finger is still down, it would leave the tap to what lies behind it.
    if (isInside !== (event.type === 'vclick')) return;
    const timeout = isInside ? this.m_autoHideByClickSelfTimeout : this.m_autoHideTimeout;
    cancel(this.m_autoHideTimer);
    this.m_autoHideTimer = after(timeout, () => this.setVisible(false));
  }
}

export type IPopup = Popup;
