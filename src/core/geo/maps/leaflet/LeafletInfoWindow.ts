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
  /** On a phone that was turned the header or a button would lie on its cross. Who looks elsewhere is left there. */
  private readonly m_onResize = () => {
    if (this.m_map.getBounds().contains(this.m_marker.getLatLng())) this.show();
  };
  private readonly m_onClose = () => {
    this.close();
    // The keyboard goes on from the marker, unless that is gone as well.
    this.m_marker.getElement()?.focus({ preventScroll: true });
    this.trigger('closeclick');
  };

  constructor(
    private readonly m_map: Leaflet,
    private readonly m_marker: Marker,
    content: string,
  ) {
    super();
    const offset = m_marker.options.icon!.options.popupAnchor;
    this.m_popup = new Popup({
      content,
      offset,
      autoClose: false,
      autoPan: false,
      closeOnClick: false,
      autoPanPaddingBottomRight: [SIDE, 5],
    })
      .setLatLng(m_marker.getLatLng())
      .addTo(m_map);
    this.show();
    m_map.on('resize', this.m_onResize);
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
    this.m_map.off('resize', this.m_onResize);
    this.m_marker.off({ move: this.m_follow, remove: this.m_onClose });
    this.m_popup.off('remove', this.m_onClose).remove();
    this.m_marker.getElement()?.setAttribute('aria-expanded', 'false');
  }

  /** Moves the map so that all of it is seen. Then it leaves that to the user, who may look elsewhere while the marker moves. */
  private show(): void {
    const { options } = this.m_popup;
    options.autoPanPaddingTopLeft = [SIDE, findCover(this.m_map.getContainer()) + TOP];
    options.autoPan = true;
    this.m_popup.update();
    options.autoPan = false;
  }
}
