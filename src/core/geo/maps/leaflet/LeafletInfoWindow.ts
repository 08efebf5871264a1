import { type Map as Leaflet, type Marker, Popup } from 'leaflet';
import { Observable } from '#core/base/Observable';
import { findCover } from '#core/geo/maps/findCover';
import type { IInfoWindow } from '#core/geo/maps/IGeoMap';
import { Strings } from '#core/resources/Strings';

/** Pixels that stay free around the bubble: at either side stand the buttons of the map. */
const SIDE = 60;
const TOP = 24;

export class LeafletInfoWindow extends Observable implements IInfoWindow {
  private readonly m_popup: Popup;
  private readonly m_follow = () => this.m_popup.setLatLng(this.m_marker.getLatLng());
  private readonly m_onClose = () => {
    this.close();
    // The keyboard goes on from the marker, unless that is gone as well.
    this.m_marker.getElement()?.focus({ preventScroll: true });
    this.trigger('closeclick');
  };

  constructor(
    map: Leaflet,
    private readonly m_marker: Marker,
    content: string,
  ) {
    super();
    const offset = m_marker.options.icon!.options.popupAnchor;
    this.m_popup = new Popup({
      content,
      offset,
      autoClose: false,
      closeOnClick: false,
      autoPanPaddingTopLeft: [SIDE, findCover(map.getContainer()) + TOP],
      autoPanPaddingBottomRight: [SIDE, 5],
    })
      .setLatLng(m_marker.getLatLng())
      .addTo(map);
    // Once it was seen it leaves the map to the user, who may look elsewhere while the marker moves.
    this.m_popup.options.autoPan = false;
    const closeButton = this.m_popup.getElement()!.querySelector('.leaflet-popup-close-button')!;
    closeButton.ariaLabel = Strings.get('CLOSE');
    this.m_popup.on('remove', this.m_onClose);
    m_marker.on({ move: this.m_follow, remove: this.m_onClose });
    m_marker.getElement()?.setAttribute('aria-expanded', 'true');
  }

  getElement(): HTMLElement | undefined {
    return this.m_popup.getElement();
  }

  setContent(content: string): void {
    this.m_popup.setContent(content);
  }

  close(): void {
    this.m_marker.off({ move: this.m_follow, remove: this.m_onClose });
    this.m_popup.off('remove', this.m_onClose).remove();
    this.m_marker.getElement()?.setAttribute('aria-expanded', 'false');
  }
}
