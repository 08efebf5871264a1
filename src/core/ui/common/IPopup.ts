import type { IUIControl } from './IUIControl';

/** Hears that a pop-up shows; `first` when it is just made. */
export type ShowListener = (first: boolean) => void;

/** Floats above the pages while its host can be seen. */
export interface IPopup extends IUIControl {
  getAutoHide(): boolean;
  getAutoHideTimeout(): number;
  getRemoveOnHide(): boolean;
  getPlacementContainerSelector(): string | undefined;
  getPlacementContainerClass(): string | undefined;
  get$PlacementContainer(): JQuery;
  getHost(): IUIControl | undefined;
  getHostSelector(): string | undefined;
  /** Whoever listens places the pop-up himself. */
  addCBShow(listener: ShowListener): void;
  removeCBShow(listener: ShowListener): void;
}
