import type { Outcome } from '#core/base/Deferred';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import type { IInfoWindow, IMapMarker } from '#core/geo/maps/IGeoMap';
import { Strings } from '#core/resources/Strings';

/** A picture on the map. A tap tells in a bubble what it is, and at which address. */
export class MapMark {
  /** The search for the address that the bubble shows, or waits for. */
  private m_lookup?: Outcome;
  private m_info?: IInfoWindow;

  constructor(
    protected readonly m_marker: IMapMarker,
    private readonly m_findAddress: () => Outcome<[IGeocoderResult]>,
    /** Answers the markup of the bubble. */
    private readonly m_describe: (address: string) => string,
  ) {
    m_marker.on('click', () => this.openInfo());
  }

  openInfo(): void {
    if (this.m_lookup) return;
    const lookup = this.m_findAddress();
    const open = (address?: string) => {
      // The mark may have gone meanwhile.
      if (lookup !== this.m_lookup) return;
      this.m_info = this.m_marker.openInfo(this.m_describe(address || Strings.get('ADDRESS_NOT_DEFINED')));
      this.m_info.on('closeclick', () => {
        this.m_lookup = undefined;
      });
    };
    this.m_lookup = lookup;
    lookup.done((found) => open(found.getFullAddress())).fail(() => open());
  }

  remove(): void {
    this.m_lookup = undefined;
    this.m_info?.close();
    this.m_marker.remove();
  }
}
