import type { Outcome } from '#core/base/Deferred';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import type { IInfoWindow, IMapMarker } from '#core/geo/maps/IGeoMap';
import { Strings } from '#core/resources/Strings';

/** A picture on the map. A tap tells in a bubble what it is, and at which address. */
export class MapMark {
  private m_info?: IInfoWindow;
  /** The latest search for the address; the answers of those before it are of no use any more. */
  private m_lookup?: Outcome;

  constructor(
    protected readonly m_marker: IMapMarker,
    private readonly m_findAddress: () => Outcome<[IGeocoderResult]>,
    /** Answers the markup of the bubble. */
    private readonly m_describe: (address: string) => string,
  ) {
    m_marker.on('click', () => this.m_info ?? this.showInfo());
  }

  remove(): void {
    this.closeInfo();
    this.m_marker.remove();
  }

  /** Opens the bubble as soon as the address is known. */
  protected showInfo(): void {
    const lookup = this.m_findAddress();
    this.m_lookup = lookup;
    const show = (address?: string) => {
      if (lookup === this.m_lookup) this.tell(this.m_describe(address || Strings.get('ADDRESS_NOT_DEFINED')));
    };
    lookup.done((found) => show(found.getFullAddress())).fail(() => show());
  }

  /** What the open bubble tells may have changed. */
  protected updateInfo(): void {
    if (this.m_info) this.showInfo();
  }

  private tell(content: string): void {
    if (this.m_info) {
      this.m_info.setContent(content);
      return;
    }
    this.m_info = this.m_marker.openInfo(content);
    this.m_info.on('closeclick', () => this.closeInfo());
  }

  closeInfo(): void {
    this.m_info?.close();
    this.m_info = undefined;
    this.m_lookup = undefined;
  }
}
