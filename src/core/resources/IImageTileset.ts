import type { IImageDesc, ImageFields } from './IImageDesc';

/** Where a picture is shown: in a list, on the map, on a route, or as an icon. */
export type ImageKind = 'ui' | 'ui2' | 'map' | 'mapStaticRoute' | 'mapDynamicRoute' | 'faIcon';

/** The pictures of one thing; not every thing has one of each kind. */
export type IImageTileset = { readonly [kind in ImageKind]?: IImageDesc };

export type ImageTable = Readonly<Record<string, { readonly [kind in ImageKind]?: ImageFields }>>;
