import { Classes } from '#core/system/Classes';
import type { IImageTileset, ImageTable } from './IImageTileset';
import { ImageDesc } from './ImageDesc';

/** The pictures that the image table has for one thing. */
export class ImageTileset implements IImageTileset {
  static {
    Classes.createClass(ImageTileset, 'core.resources.ImageTileset');
  }

  readonly ui?: ImageDesc;
  readonly ui2?: ImageDesc;
  readonly map?: ImageDesc;
  readonly mapStaticRoute?: ImageDesc;
  readonly mapDynamicRoute?: ImageDesc;
  readonly faIcon?: ImageDesc;

  constructor(entry: ImageTable[string]) {
    for (const [kind, fields] of Object.entries(entry))
      Object.assign(this, { [kind]: new ImageDesc(fields) });
  }
}
