import $ from 'jquery';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import '#core/utils/dataset';
import { after } from '#platform/clock';
import { attempt } from './attempt';
import { callLater } from './callLater';
import { getControlStates } from './controlStates';
import { IPage } from './IPage';
import type { IPageContainer } from './IPageContainer';
import { IUIControl, type UIHandler } from './IUIControl';
import type { IUIManager } from './IUIManager';
import { controlOf, walk } from './iui';
import { getOptions, type UiStates } from './optionSets';
import { tellStates } from './tellStates';
import { stopEvent } from './touch';
import { UIFactory } from './UIFactory';
import type { Wait } from './Wait';

/** What a control is made of. Further keys fill the members of the class that declares them. */
export interface ControlOptions {
  id?: string;
  set?: string;
  skin?: string;
  /** The element that declares the control. */
  $container?: JQuery;
  /** Where a control made by code puts its element. */
  $placementContainer?: JQuery;
  uiManager?: IUIManager;
  /** Whoever makes the control calls `init` himself, when its neighbours stand too. */
  manualInit?: boolean;
  visible?: boolean;
  [member: string]: unknown;
}

const byId = (id: string): string => `[id="${CSS.escape(id)}"]`;

let lastUid = 0;

/**
 * A control: an object bound to one element. Its options come from the option set of its class, the
 * element's data attributes and whoever makes it, the later over the earlier. It builds the controls
 * declared inside its element and shows its states as style classes.
 */
export class BaseUIControl implements IUIControl {
  static {
    Classes.createClass(BaseUIControl, 'core.ui.common.BaseUIControl');
    Classes.inherit(BaseUIControl, IUIControl);
  }

  static readonly PAGE_SELECTOR = '[data-i-page]';

  declare readonly className: string;
  declare readonly shortClassName: string;

  protected m_uid = ++lastUid;
  protected m_id?: string;
  protected m_set = 'default';
  protected m_$placementContainer?: JQuery;
  protected m_$container?: JQuery;
  protected m_$dom: JQuery = $();
  protected m_visible = true;
  protected m_error = false;
  protected m_skin?: string;
  protected m_value: unknown = undefined;
  protected m_isCreated = false;
  protected m_dfdCreated?: Deferred<[this], []>;
  protected m_groupId?: string;
  protected m_parentId?: string;
  protected m_isRemoved = false;
  protected m_uiManager?: IUIManager;
  protected m_parent?: BaseUIControl;
  protected m_parentPage?: BaseUIControl & IPage;
  protected m_pageContainer?: IPageContainer;
  protected m_spinnerCounter = 0;
  protected spinner?: IUIControl;
  protected m_states?: UiStates;
  protected m_state = '';
  protected m_stateIsUpdating = false;
  protected m_css = '';
  protected m_focusSources?: string;
  protected m_disabled = false;
  protected m_disabledGeneral = false;
  protected m_disabledFromParent: number[] = [];
  /** Disabling the control disables those inside it. */
  protected m_disableChildren = false;
  protected m_disableEvents = false;
  protected m_disableEventsList = ['vmousedown', 'vmouseup', 'vclick'];
  /** Controls without others inside them have nobody to tell that they are shown or hidden. */
  protected m_notifyVisibleChangedChildren = true;
  protected m_uiCache?: Map<string, BaseUIControl>;
  protected m_manualInit = false;
  protected m_tooltip?: string;
  protected m_tooltipId?: string;

  construct(options: ControlOptions = {}): void {
    const attributes = options.$container?.dataset() ?? {};
    const set = options.set ?? (attributes.set || this.m_set);
    Classes.addMembers(this, { css: `halvern-${this.shortClassName}`, ...getOptions(this, set) });
    Classes.addMembers(this, this.readNumbers(attributes));
    Classes.addMembers(this, options);
    this.initStateParams();
    if (this.m_$placementContainer) this.initPlacement();
    this.set$Dom(this.m_$container ?? $());
    this.createControls();
    this.preInit();
    this.initState();
    if (!this.m_manualInit) this.init();
    this.invalidateTooltip();
  }

  /** Attributes bring texts: a member that holds a number gets one. */
  private readNumbers(attributes: Record<string, unknown>): Record<string, unknown> {
    const members = this as unknown as Record<string, unknown>;
    const read = ([key, value]: [string, unknown]) => [
      key,
      typeof members[`m_${key}`] === 'number' ? Number(value) || 0 : value,
    ];
    return Object.fromEntries(Object.entries(attributes).map(read));
  }

  getUid(): number {
    return this.m_uid;
  }

  getId(): string | undefined {
    return this.m_id;
  }

  getDisabled(): boolean {
    return this.m_disabled;
  }

  /** Disables or enables the control, by its user's wish or that of a control around it. */
  setDisabled(disabled: boolean, parent?: IUIControl): void {
    const before = this.m_disabled;
    if (!this.m_disableChildren) {
      this.m_disabled = disabled;
    } else {
      if (parent) this.setDisabledFromParentUI(disabled, parent);
      else this.m_disabledGeneral = disabled;
      this.m_disabled = this.m_disabledGeneral || this.m_disabledFromParent.length > 0;
      if (this.m_disabled !== before) this.invalidateChildrenDisabled();
    }
    if (this.m_disabled) this.m_$dom[0]?.blur();
    this.updateState();
  }

  private setDisabledFromParentUI(disabled: boolean, parent: IUIControl): void {
    const others = this.m_disabledFromParent.filter((uid) => uid !== parent.getUid());
    this.m_disabledFromParent = disabled ? [...others, parent.getUid()] : others;
  }

  invalidateChildrenDisabled(): void {
    if (this.m_disableChildren) this.forEachChildren((child) => child.setDisabled(this.m_disabled, this));
  }

  getError(): boolean {
    return this.m_error;
  }

  setError(error: boolean): boolean {
    if (error === this.m_error) return false;
    this.m_error = error;
    this.updateState();
    return true;
  }

  getState(): string {
    return this.m_state;
  }

  /** Turns on the named states (separated by blanks) and off all others. */
  setState(state: string): void {
    this.m_state = state;
    this.createState();
  }

  getVisible(): boolean {
    return this.m_visible;
  }

  setVisible(visible: boolean, first = false): void {
    this.m_visible = visible;
    if (this.m_$dom.length) this._setVisible(visible, first);
  }

  /** Hiding waits a moment, so that a control hidden and shown again in one go does not flicker. */
  _setVisible(visible: boolean, first: boolean): void {
    const apply = () => {
      const [element] = this.m_$dom;
      element.style.display = this.m_visible ? '' : 'none';
      // For the styles: if they asked for the one above, whatever moves on a map would have them look again.
      element.hidden = !this.m_visible;
    };
    if (visible || first) apply();
    else after(1, apply);
    if (!this.m_notifyVisibleChangedChildren || first) return;
    if (visible) this.notifyChildrenParentShow();
    else this.notifyChildrenParentHide();
  }

  notifyParentShow(): void {
    if (this.m_notifyVisibleChangedChildren && this.m_visible) this.notifyChildrenParentShow();
  }

  notifyParentHide(): void {
    if (this.m_notifyVisibleChangedChildren && this.m_visible) this.notifyChildrenParentHide();
  }

  notifyChildrenParentShow(): void {
    this.forEachChildren((child) => child.notifyParentShow());
  }

  notifyChildrenParentHide(): void {
    this.forEachChildren((child) => child.notifyParentHide());
  }

  getClickOnMouseDown(): boolean | undefined {
    return undefined;
  }

  getClickTimeout(): number | undefined {
    return undefined;
  }

  /** The control of the nearest element around this one that declares a class. */
  getParent($element?: JQuery): BaseUIControl | undefined {
    this.m_parent ??= ($element ?? this.m_$dom).parent().closest('[data-class]').iui();
    return this.m_parent;
  }

  getParentPage($element?: JQuery): (BaseUIControl & IPage) | undefined {
    this.m_parentPage ??= ($element ?? this.m_$dom).parent().closest(BaseUIControl.PAGE_SELECTOR).iui();
    return this.m_parentPage;
  }

  /**
   * Hands on what a request brings as soon as its user sees the page: at once or, when he had to enter his PIN, after
   * that. Who has left meanwhile hears nothing, and what he waited for here ends with his visit. It remembers the
   * visit, so it has to be called when the request begins.
   */
  whenHere<D extends unknown[], F extends unknown[]>(request: Outcome<D, F>, wait?: Wait): Outcome<D, F> {
    return this.getParentPage()?.whenHere(request, wait) ?? wait?.follow(request) ?? request;
  }

  findPageContainer($element?: JQuery): IPageContainer | undefined {
    this.m_pageContainer ??= this.m_uiManager?.findPageContainer($element);
    return this.m_pageContainer;
  }

  /** Whether the user looks at its page, and neither at the lock nor is on his way to another page. */
  isSeen(): boolean {
    const page = Classes.is(this, IPage) ? this : this.getParentPage();
    return !page || (this.findPageContainer()?.isStaying(page) ?? page.getVisible());
  }

  /** Opens a page that is there. What it is to show is handed over first. */
  leadTo<P extends IPage>(pageId: string, prepare: (page: P) => void): void {
    const container = this.findPageContainer();
    const page = container?.getPage<P>(pageId);
    if (!page) return;
    attempt(() => {
      prepare(page);
      container!.setActivePage(page);
    });
  }

  findParentUIControl(): BaseUIControl | undefined {
    const selector = this.m_parentId ? byId(this.m_parentId) : '[data-i-ui]';
    return this.m_$dom.parent().closest(selector).iui();
  }

  getUIManager(): IUIManager | undefined {
    return this.m_uiManager;
  }

  get$Dom(): JQuery {
    return this.m_$dom;
  }

  /** Binds the control to its element, which from now on shows this control's style classes alone. */
  set$Dom($dom: JQuery): void {
    this.m_$dom = $dom;
    const element = $dom[0];
    if (!element) return;
    $dom.iui(this);
    element.setAttribute('data-i-ui', 'true');
    this.m_css = [this.m_css, element.className].filter(Boolean).join(' ');
    element.className = this.m_css;
    if (this.m_groupId) element.setAttribute('data-group-id', this.m_groupId);
    if (this.m_id) element.id = this.m_id;
  }

  getGroupId(): string | undefined {
    return this.m_groupId;
  }

  setGroupId(groupId: string): void {
    this.m_groupId = groupId;
  }

  getValue(): unknown {
    return this.m_value;
  }

  setValue(value: unknown): void {
    this.m_value = value;
  }

  getTooltip(): string | undefined {
    return this.m_tooltip ?? (this.m_tooltipId && Strings.get(this.m_tooltipId));
  }

  setTooltip(text: string): void {
    this.m_tooltip = text;
    this.m_$dom.attr('title', text);
  }

  invalidateTooltip(): void {
    const text = this.getTooltip();
    if (text) this.m_$dom.attr('title', text);
  }

  setParams(params: object): void {
    Classes.addMembers(this, params);
  }

  checkCreated(): Outcome<[this], []> {
    if (!this.m_dfdCreated) {
      this.m_dfdCreated = new Deferred();
      if (this.m_isCreated) this.m_dfdCreated.resolve(this);
    }
    return this.m_dfdCreated.promise();
  }

  setCreated(): void {
    if (this.m_isCreated) return;
    this.m_isCreated = true;
    this.onCreated();
    this.m_dfdCreated?.resolve(this);
  }

  onCreated(): void {
    this.setVisible(this.m_visible, true);
    if (this.m_isRemoved) callLater(this, this.remove);
  }

  /** Completes the control when all others of its level stand. */
  init(): void {
    this.setCreated();
  }

  /** Runs when the controls inside stand, before the control's own set-up. */
  preInit(): void {
    if (this.m_focusSources) this.initFocusSources(this.m_focusSources);
  }

  /** A tap on other elements, such as the unit beside a field, moves the focus here. */
  initFocusSources(sources: string): void {
    const page = Classes.is(this, IPage) ? this : this.getParentPage();
    if (!page) return;
    const elements = sources.split(' ').flatMap((id) => {
      const inside = this.jq(id);
      return (inside.length ? inside : page.get$Dom().find(byId(id))).get();
    });
    $(elements).on('vclick', () => this.focus());
  }

  focus(): void {
    this.m_$dom[0]?.focus();
  }

  preCreateControls(): void {}

  createControls(): void {
    this.preCreateControls();
    if (this.m_$dom[0]?.firstElementChild) UIFactory.createControls(this.m_$dom, this.m_uiManager);
  }

  getControls(): BaseUIControl[] {
    const controls: BaseUIControl[] = [];
    this.forEachChildren((child) => controls.push(child));
    return controls;
  }

  /** Puts the control's element, made from its template if there is none, into its placement container. */
  initPlacement(): void {
    const $placement = this.m_$placementContainer!;
    if (this.m_$container) {
      $placement.append(this.m_$container.detach());
      return;
    }
    const $declaration = $(UIFactory.createHtmlDeclaration(this.className, this.m_skin)).appendTo($placement);
    this.m_$container = UIFactory.prepareUI($declaration, true);
  }

  /** Reads the texts again after a change of language. */
  updateControl(): void {
    this.invalidateTooltip();
  }

  invalidate(withChildren = false): void {
    if (withChildren) this.invalidateChildren();
  }

  invalidateChildren(): void {
    this.forEachChildren((child) => child.invalidate(true));
  }

  /** What is removed with a control around it keeps its place there, where an answer that comes later still finds it. */
  remove(): void {
    this.m_isRemoved = true;
    this.forEachChildren((child) => child.remove());
    const around = this.m_$dom.parent().closest('[data-i-ui]').iui();
    if (!around?.getIsRemoved()) this.m_$dom.remove();
  }

  getIsRemoved(): boolean {
    return this.m_isRemoved;
  }

  initState(): void {
    this.initDisableParams();
    if (this.m_state) this.setState(this.m_state);
    else this.updateState();
  }

  /** Gives the control a member, getter and setter for each state that its class does not declare. */
  initStateParams(): void {
    if (!this.m_states) return;
    const members = this as unknown as Record<string, unknown>;
    for (const { isDynamic, member, getter, setter } of getControlStates(this.m_states)) {
      if (!isDynamic) continue;
      members[member] = false;
      members[getter] = () => members[member];
      members[setter] = (value: boolean) => {
        members[member] = value;
        this.updateState();
      };
    }
  }

  createState(): void {
    if (!this.m_states || this.m_stateIsUpdating) return;
    const wanted = this.m_state.split(' ');
    this.m_stateIsUpdating = true;
    try {
      for (const { name, setter } of getControlStates(this.m_states)) {
        (this as unknown as Record<string, (value: boolean) => void>)[setter](wanted.includes(name));
      }
    } finally {
      this.m_stateIsUpdating = false;
    }
    this.updateState();
  }

  /** Shows the states that the members hold. */
  updateState(): void {
    const element = this.m_$dom[0];
    if (!this.m_states || this.m_stateIsUpdating || !element) return;
    let css = this.m_css;
    let state = '';
    for (const one of getControlStates(this.m_states)) {
      if (!(this as unknown as Record<string, unknown>)[one.member]) continue;
      state += state ? ` ${one.name}` : one.name;
      if (one.css) css += ` ${one.css}`;
    }
    this.m_state = state;
    if (element.className !== css) element.className = css;
    if (element.getAttribute('data-state') === state) return;
    element.setAttribute('data-state', state);
    tellStates(element, state.split(' '));
  }

  /** Lets a disabled control swallow its events. Handlers added from now on hear none of them. */
  initDisableParams(): void {
    if (!this.m_disableEvents) return;
    this.m_$dom.on(this.m_disableEventsList.join(' '), (event) => this.doStopEventWhenDisabled(event));
  }

  doStopEventWhenDisabled(event: JQuery.TriggeredEvent): void {
    if (this.m_disabled) stopEvent(event);
  }

  /** Calls the function for the nearest controls inside the element, not for those inside them. */
  forEachChildren(callback: (child: BaseUIControl) => void): void {
    const [element] = this.m_$dom;
    // Most controls hold none, and the browser tells that faster than a walk.
    if (!element?.querySelector('[data-i-ui]')) return;
    walk(element, (inside) => {
      const control = controlOf(inside);
      if (control) callback(control);
      return control !== undefined;
    });
  }

  /** The control with that id inside this one or, with `inDocument`, anywhere. */
  ui<T extends BaseUIControl = BaseUIControl>(id: string, inDocument = false): T | undefined {
    const known = this.m_uiCache?.get(id);
    if (known && !known.getIsRemoved()) return known as T;
    const $element = inDocument ? $(byId(id)) : this.jq(id);
    const found = $element.iui();
    const selector = found?.getUiSelector();
    const control = selector ? findControls($(selector))[0] : found;
    if (!control) return undefined;
    this.m_uiCache ??= new Map();
    this.m_uiCache.set(id, control);
    return control as T;
  }

  /** A place holder names the control that stands for it. */
  getUiSelector(): string | undefined {
    return undefined;
  }

  findUI(selector = '[data-i-ui]', inDocument = false): BaseUIControl[] {
    return findControls(inDocument ? $(selector) : this.findJQ(selector));
  }

  findUIByGroupId(): BaseUIControl[] {
    const page = this.m_groupId ? this.getParentPage() : undefined;
    if (!page) return [];
    const members = page.get$Dom().find(`[data-group-id="${CSS.escape(this.m_groupId!)}"]`);
    return findControls(members).filter((control) => control !== this);
  }

  findJQ(selector: string): JQuery {
    return this.m_$dom.find(selector);
  }

  /** The elements with that id inside the control. */
  jq(id: string): JQuery {
    return this.m_$dom.find(byId(id));
  }

  setSpinner(spinner: IUIControl): void {
    this.spinner = spinner;
  }

  /** Shows the spinner until `hideSpinner` was called as often. Meanwhile lists show where their first rows will stand. */
  showSpinner(): void {
    this.spinner ??= this.ui('spinner');
    if (!this.spinner || ++this.m_spinnerCounter > 1) return;
    this.m_$dom.attr('data-waiting', 'true');
    countWaiting(this.spinner, 1);
  }

  hideSpinner(): void {
    if (!this.spinner || !this.m_spinnerCounter || --this.m_spinnerCounter) return;
    this.m_$dom.removeAttr('data-waiting');
    countWaiting(this.spinner, -1);
  }

  /** Tells the user that he has to wait, until he need not any more. */
  setWaiting(isWaiting: boolean): void {
    if (isWaiting) this.showSpinner();
    else this.hideSpinner();
  }

  /** What rests takes neither taps nor keys. */
  letRest(selector: string, isResting: boolean): void {
    this.findJQ(selector).prop('inert', isResting);
  }

  on(events: string, handler: UIHandler): this {
    this.m_$dom.on(events, handler);
    return this;
  }

  off(events?: string, handler?: UIHandler): this {
    if (!events) this.m_$dom.off();
    else if (handler) this.m_$dom.off(events, handler);
    else this.m_$dom.off(events);
    return this;
  }

  /** Fires an event that travels up to the controls around this one. */
  trigger(event: string | JQuery.Event, args: unknown[] = []): this {
    this.m_$dom.trigger(event as string, args as never);
    return this;
  }

  callLater(job: (this: this) => void): void {
    callLater(this, job);
  }

  valueOf(): number {
    return this.m_uid;
  }
}

/** How many controls wait behind a spinner: a page and what it holds may share one. */
const waiting = new WeakMap<IUIControl, number>();

function countWaiting(spinner: IUIControl, change: 1 | -1): void {
  const count = (waiting.get(spinner) ?? 0) + change;
  waiting.set(spinner, count);
  if (count === Number(change > 0)) spinner.setVisible(change > 0);
}

const findControls = ($elements: JQuery): BaseUIControl[] =>
  $elements.get().flatMap((element) => controlOf(element) ?? []);
