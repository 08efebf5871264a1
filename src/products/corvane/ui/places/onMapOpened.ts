import { WatchHelper } from '#core/helpers/WatchHelper';
import { onceDrawn } from '#core/ui/common/more/onceDrawn';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';

/** Runs a job whenever the map's page has opened and its map stands, also if that took a second try. */
export function onMapOpened(map: GoogleMapControl, job: () => void): void {
  const follow = () => void onceDrawn(map, map.checkLoaded()).done(job);
  WatchHelper.addWatch('load', map, follow);
  // A slow phone may have opened the page before it has built what waits for that.
  if (map.getParentPage()?.getVisible()) follow();
}
