import { WatchHelper } from '#core/helpers/WatchHelper';
import type { GoogleDynamicRouteView } from '#core/routes/views/GoogleDynamicRouteView';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import { lookAt } from './lookAt';

/** Who wants to see the whole of a live route sees it above a sheet, as soon as the way so far has come. */
export function bindLiveRoute(map: GoogleMapControl, sheet: HTMLElement): void {
  WatchHelper.addWatch('watchRoute', map, ({ args: [, isShown], ret }) => {
    const view = ret as GoogleDynamicRouteView;
    if (!isShown) return;
    view.on('wayLoaded', () => {
      view.off('wayLoaded');
      const bounds = view.getBounds();
      if (bounds) lookAt(map, bounds, sheet);
    });
  });
}
