import type { LatLng, Map as Leaflet } from 'leaflet';
import type { Observable } from '#core/base/Observable';

/** Pixels that a finger may tremble before it drags. */
const TREMBLE = 3;

/** What begins a drag of the map itself: the first in browsers that don't know fingers from mice. */
const MAP_STARTS = ['pointerdown', 'mousedown', 'touchstart'];

/**
 * Lets a finger drag a shape instead of the map below it: the shape tells of "dragstart", "drag" and "dragend".
 * Answers how to end that.
 */
export function dragShape(
  map: Leaflet,
  shape: Observable,
  isUnder: (event: PointerEvent) => boolean,
): () => void {
  const container = map.getContainer();
  /** Where the finger came down, until it has moved. */
  let start: PointerEvent | undefined;
  let last: LatLng | undefined;
  let isHeld = false;

  const end = () => {
    if (last) shape.trigger('dragend');
    isHeld = false;
    start = last = undefined;
  };
  const onDown = (event: PointerEvent) => {
    // A second finger zooms the map.
    if (isHeld) end();
    else if (event.isPrimary && event.button === 0 && isUnder(event)) {
      isHeld = true;
      start = event;
    }
  };
  const onMove = (event: PointerEvent) => {
    if (start && Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) > TREMBLE) {
      last = map.mouseEventToLatLng(start);
      start = undefined;
      shape.trigger('dragstart');
    }
    if (!last) return;
    const place = map.mouseEventToLatLng(event);
    shape.trigger('drag', { lat: place.lat - last.lat, lng: place.lng - last.lng });
    last = place;
  };
  const onMapStart = (event: Event) => {
    if (isHeld) event.stopPropagation();
  };

  container.addEventListener('pointerdown', onDown, true);
  for (const name of MAP_STARTS) container.addEventListener(name, onMapStart, true);
  document.addEventListener('pointermove', onMove);
  for (const name of ['pointerup', 'pointercancel']) document.addEventListener(name, end);
  return () => {
    container.removeEventListener('pointerdown', onDown, true);
    for (const name of MAP_STARTS) container.removeEventListener(name, onMapStart, true);
    document.removeEventListener('pointermove', onMove);
    for (const name of ['pointerup', 'pointercancel']) document.removeEventListener(name, end);
  };
}
