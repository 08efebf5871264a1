import $ from 'jquery';
import { GoogleCamera } from '#core/geo/GoogleCamera';
import type { BaseLayer } from '#core/layers/google/BaseLayer';
import type { RecordLayer } from '#core/layers/google/RecordLayer';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { NamedEditor, NamedRecord, NamedView, NamedViewControl } from '#core/ui/places/NamedViewControl';
import type { NamedViewListControl } from '#core/ui/places/NamedViewListControl';
import { deselectOthers } from './deselectOthers';
import { holdStill, lookAt } from './lookAt';

interface Parts<R extends NamedRecord, E extends NamedEditor, V extends NamedView<R, E>, M> {
  map: GoogleMapControl;
  layer: RecordLayer<R, V, M>;
  /** The other layers whose views can be edited: one thing on the map is edited at a time. */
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
    panel.setView(view);
    panel.setVisible(true);
  };
  /** The panel stays with a view that is edited. */
  const leave = (view: V) => {
    const isWanted = view.getIsSelected() || view.getIsEditing();
    if (!isWanted && view === panel.getView()) panel.setVisible(false);
  };
  const lookAtView = (view: V): void => {
    const bounds = view.getBounds();
    if (bounds) {
      lookAt(map, bounds, panel.get$Dom()[0]);
      return;
    }
    // A zone that is not drawn yet is nowhere, but the map must stand still for it.
    holdStill(map);
    map.getCamera()!.fitObject(view, view.getIsEditing() ? undefined : GoogleCamera.CAMERA_FIT_ZOOM);
  };

  // A phone that was turned has its sheet elsewhere. Whoever has drawn a corner or two still needs the map around them.
  map.getMap()!.on('resize', () => {
    const view = panel.getView();
    const bounds = view?.getIsEditing() && view.getBounds();
    if (!bounds) return;
    const camera = map.getCamera()!;
    const zoom = camera.getZoom();
    lookAt(map, bounds, panel.get$Dom()[0]);
    camera.setZoom(Math.min(zoom, camera.getZoom()));
  });
  list.setLayer(layer);
  list.on('viewChosen', (_event, view: V) => {
    view.setIsSelected(true);
    lookAtView(view);
  });
  layer
    .onViews(tapEvent, undefined, (event) => findView(event).setIsSelected(true))
    .onViews('selected', undefined, (event, isSelected: boolean) => {
      const view = findView(event);
      if (!isSelected) leave(view);
      else if (isFree(view)) {
        deselectOthers(map, layer);
        show(view);
        // Selected without its panel, it would take no further tap.
      } else view.setIsSelected(false);
    })
    .onViews('endEditing', undefined, (event) => {
      leave(findView(event));
      map.getMap()!.getDiv().ariaDescribedByElements = null;
    })
    .onViews('beginEditing', undefined, (event) => {
      const view = findView(event);
      view.setIsSelected(true);
      show(view);
      lookAtView(view);
      // There the keyboard goes on, and who does not see the hint hears it.
      map.getMap()!.getDiv().ariaDescribedByElements = panel.get$Dom().find('.halvern-Field-Hint').get();
    });
}
