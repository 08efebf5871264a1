import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ImageTable } from './IImageTileset';
import { ImageTileset } from './ImageTileset';

declare module '#core/system/appDomain' {
  interface AppDomain {
    images?: ImageTable;
  }
}

/** The application's pictures by id. */
export class Images {
  static {
    Classes.createClass(Images, 'core.resources.Images');
  }

  private static readonly s_tilesets = new Map<string, ImageTileset>();

  /** The pictures of an id or, where it has none, those of the default id, which are then its own. */
  static get(id: string, defaultId?: string): ImageTileset | null {
    const known = Images.s_tilesets.get(id);
    if (known) return known;
    const entry = Images._getData(id, defaultId);
    if (!entry) return null;
    const tileset = new ImageTileset(entry);
    Images.s_tilesets.set(id, tileset);
    return tileset;
  }

  static _getData(id: string, defaultId?: string): ImageTable[string] | undefined {
    const images = appDomain.images ?? {};
    const found = [id, defaultId].find((one) => one && Object.hasOwn(images, one));
    return found ? images[found] : undefined;
  }
}
