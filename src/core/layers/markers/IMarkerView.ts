import type { IView } from '#core/layers/IView';
import type { IUIControl } from '#core/ui/common/IUIControl';

export interface MarkerOptions {
  id: string;
  lat?: number;
  lng?: number;
  /** The template, with the elements "icon", "infoContainer" and, if the user can close it, "closeButton". */
  skin: string;
  /** The id of a picture; none is a pin. */
  iconId?: string;
  dataModel?: object;
  selected?: boolean;
  /** Whether a selected marker shows its info box, and any other none. */
  showInfoOnSelected?: boolean;
  removeOnCloseInfoUI?: boolean;
}

/** A mark on the map with a box that tells about it. */
export interface IMarkerView extends IUIControl, IView {
  getId(): string | undefined;
  getIconId(): string | undefined;
  setIconId(id: string): void;
  getInfoUI(): IUIControl | undefined;
  getShowInfoUIOnSelected(): boolean;
  setShowInfoUIOnSelected(show: boolean): void;
  showInfoUI(): void;
  hideInfoUI(): void;
  /** Whether the marker goes when the user closes it, or is only hidden. */
  getRemoveOnCloseInfoUI(): boolean;
  setRemoveOnCloseInfoUI(remove: boolean): void;
}
