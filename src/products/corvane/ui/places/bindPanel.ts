import $ from 'jquery';
import { GoogleCamera } from '#core/geo/GoogleCamera';
import type { BaseLayer } from '#core/layers/google/BaseLayer';
import type { RecordLayer } from '#core/layers/google/RecordLayer';
import { GeoPoint } from '#core/math/GeoPoint';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { NamedEditor, NamedRecord, NamedView, NamedViewControl } from '#core/ui/places/NamedViewControl';
import type { NamedViewListControl } from '#core/ui/places/NamedViewListControl';

interface Parts<R extends NamedRecord, E extends NamedEditor, V extends NamedView<R, E>, M> {
  map: GoogleMapControl;
  layer: RecordLayer<R, V, M>;
  /** The other layers whose views have panels: one thing on the map is selected at a time, and one edited. */
  others: readonly BaseLayer[];
  list: NamedViewListControl<R, E, M>;
  panel: NamedViewControl<R, E>;
  /** What a view tells of when it is tapped. */
  tapEvent: string;
}

/** Shows in a panel which view of a layer is selected or edited, and lists all of them. */
export function bindPanel<R extends NamedRecord, E extends NamedEditor, V extends NamedView<R, E>, M>({
  map,
  layer,
  others,
  list,
  panel,
  tapEvent,
}: Parts<R, E, V, M>): void {
  const findView = ({ currentTarget }: JQuery.TriggeredEvent) =>
    $(currentTarget as Element).iui() as unknown as V;
  const isFree = (view: V) =>
    layer.getIsAllEditingAvailable(view) && others.every((other) => other.getIsAllEditingAvailable());
  const show = (view: V) => {
    for (const other of others) other.setIsAllSelected(false);
    panel.setView(view);
    panel.setVisible(true);
  };
  /** The panel stays with a view that is edited. */
  const leave = (view: V) => {
    const isWanted = view.getIsSelected() || view.getIsEditing();
    if (!isWanted && view === panel.getView()) panel.setVisible(false);
  };
  const lookAt = (view: V) => showAbove(map, view, panel.get$Dom()[0]);

  list.setLayer(layer);
  list.on('viewChosen', (_event, view: V) => {
    view.setIsSelected(true);
    lookAt(view);
  });
  layer
    .onViews(tapEvent, undefined, (event) => findView(event).setIsSelected(true))
    .onViews('selected', undefined, (event, isSelected: boolean) => {
      const view = findView(event);
      if (!isSelected) leave(view);
      else if (isFree(view)) show(view);
    })
    .onViews('endEditing', undefined, (event) => leave(findView(event)))
    .onViews('beginEditing', undefined, (event) => {
      const view = findView(event);
      view.setIsSelected(true);
      show(view);
      lookAt(view);
    });
}

/** Moves the map so that a view fills what a panel leaves of it. If it still followed a vehicle, it would soon be back there. */
function showAbove(
  map: GoogleMapControl,
  view: NamedView<NamedRecord, NamedEditor>,
  panel: HTMLElement,
): void {
  const camera = map.getCamera()!;
  const bounds = view.getBounds();
  camera.clearWatch(true);
  if (!bounds) {
    camera.fitObject(view, view.getIsEditing() ? undefined : GoogleCamera.CAMERA_FIT_ZOOM);
    return;
  }
  const { southWest, northEast } = bounds;
  const covered = panel.offsetHeight / map.get$Dom()[0].offsetHeight;
  const height = (northEast.lat! - southWest.lat!) / (1 - Math.min(covered, 0.7));
  camera.fitBounds(new GeoPoint(southWest.lng, northEast.lat! - height), northEast);
}
