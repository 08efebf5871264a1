import { WatchHelper } from '#core/helpers/WatchHelper';
import type { GoogleRouteView } from '#core/routes/views/GoogleRouteView';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { RouteViewControl } from '#core/ui/places/RouteViewControl';
import { after } from '#platform/clock';
import { deselectOthers } from './deselectOthers';
import { lookAt } from './lookAt';

/** After so many milliseconds the map itself shows the whole of a new route. */
const SHOW_DELAY = 100;

/** Sums up each past route that the map shows; once the panel is closed, a tap on the route brings it back. */
export function bindRoute(map: GoogleMapControl, panel: RouteViewControl): void {
  const open = (view: GoogleRouteView) => {
    deselectOthers(map);
    panel.setView(view);
    panel.setVisible(true);
  };
  WatchHelper.addWatch('removeRoute', map, () => panel.setVisible(false));
  WatchHelper.addWatch('showRoute', map, ({ ret }) => {
    const view = ret as GoogleRouteView;
    const bounds = view.getBounds();
    // An empty one has nothing to sum up.
    if (!bounds) return;
    view.on('click', () => open(view));
    open(view);
    after(SHOW_DELAY, () => {
      if (view === map.getRouteView()) lookAt(map, bounds, panel.get$Dom()[0]);
    });
  });
}
