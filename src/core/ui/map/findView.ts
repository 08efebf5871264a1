import type { ILayer } from '#core/layers/ILayer';
import type { IView } from '#core/layers/IView';

/** What stands for a record on the map, if it has a layer there. */
export const findView = (layer: ILayer | undefined, record: object): IView | undefined =>
  layer
    ?.getViews()
    ?.toArray()
    .find((view) => view.getDataModel() === record);
