export interface Position {
  x: number;
  y: number;
}

/** What the image table says of one picture: a part of a strip of pictures, or an icon's name. */
export interface ImageFields {
  w?: number;
  h?: number;
  /** The point of the picture that sits on a position of the map. */
  anchor?: Position;
  /** Where the picture begins in its strip. */
  offset?: Position;
  url?: string;
  /** The size to which a map marker scales the whole strip. */
  sw?: number;
  sh?: number;
  /** The name of an icon, for which `scripts/icons.mjs` has the drawing. */
  style?: string;
  /** Whether a tap on the marker opens an info window, and the id of its text. */
  popupInfo?: boolean;
  stringId?: string;
}

export interface IImageDesc extends ImageFields {
  getCacheEnabled(): boolean;
  setCacheEnabled(enable: boolean): void;
  getDiv(): string;
  getSpan(): string;
  getStyle(): string;
}
