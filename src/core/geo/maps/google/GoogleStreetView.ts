import { Observable } from '#core/base/Observable';
import type { IStreetView } from '#core/geo/maps/IGeoMap';
import type { ApiStreetView } from './MapApi';

export class GoogleStreetView extends Observable implements IStreetView {
  constructor(private readonly m_view: ApiStreetView) {
    super();
    // The application has a button of its own for that.
    m_view.setOptions({ enableCloseButton: false });
    m_view.addListener('visible_changed', () => this.trigger('visible_changed'));
  }

  getVisible(): boolean {
    return this.m_view.getVisible();
  }

  setVisible(visible: boolean): void {
    this.m_view.setVisible(visible);
  }
}
