import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { IPage } from './IPage';
import type { IPageContainer } from './IPageContainer';
import type { IUIManager } from './IUIManager';

/** What every control answers: an object bound to one element of the page. */
export interface IUIControl {
  getUid(): number;
  getId(): string | undefined;
  getDisabled(): boolean;
  setDisabled(disabled: boolean, parent?: IUIControl): void;
  getError(): boolean;
  /** Answers whether the state changed. */
  setError(error: boolean): boolean;
  getState(): string;
  setState(state: string): void;
  getVisible(): boolean;
  setVisible(visible: boolean, first?: boolean): void;
  getClickOnMouseDown(): boolean | undefined;
  getClickTimeout(): number | undefined;
  getParent($element?: JQuery): IUIControl | undefined;
  getParentPage($element?: JQuery): IPage | undefined;
  findPageContainer($element?: JQuery): IPageContainer | undefined;
  isSeen(): boolean;
  getUIManager(): IUIManager | undefined;
  get$Dom(): JQuery;
  getGroupId(): string | undefined;
  setGroupId(groupId: string): void;
  getValue(): unknown;
  setValue(value: unknown): void;
  getTooltip(): string | undefined;
  setTooltip(text: string): void;
  setParams(params: object): void;
  checkCreated(): Outcome<[this], []>;
  invalidate(withChildren?: boolean): void;
  remove(): void;
  findUIByGroupId(): IUIControl[];
  findUI(selector?: string, inDocument?: boolean): IUIControl[];
  findJQ(selector: string): JQuery;
  ui(id: string, inDocument?: boolean): IUIControl | undefined;
  init(): void;
  setSpinner(spinner: IUIControl): void;
  showSpinner(): void;
  hideSpinner(): void;
  setWaiting(isWaiting: boolean): void;
  on(events: string, handler: UIHandler): this;
  off(events?: string, handler?: UIHandler): this;
  trigger(event: string | JQuery.Event, args?: unknown[]): this;
}

/** Gets the event first, then the arguments that it was fired with. */
// biome-ignore lint/suspicious/noExplicitAny: each event brings arguments of its own
export type UIHandler = (event: JQuery.TriggeredEvent, ...args: any[]) => unknown;

export const IUIControl = Classes.createInterface<IUIControl>([], 'core.ui.common.IUIControl');
