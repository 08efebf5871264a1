import { rejected, resolved } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { hvAjax } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { type Listed, toList } from '#core/utils/toList';
import { BaseGeocoder } from './BaseGeocoder';
import { GoogleGeocoderResult, type PlaceEntry } from './GoogleGeocoderResult';
import { makeAccessKey } from './OstrelGeocoder';
import { type Lookup, shareLookups } from './shareLookups';

interface PlacesReply {
  /** One of the names in `GoogleGeocoderStatus`. */
  status?: string;
  error_message?: string;
  results?: Listed<PlaceEntry>;
}

const sharePlaces = shareLookups<GoogleGeocoderResult[]>();
const shareAddress = shareLookups<GoogleGeocoderResult>();

/** Finds places by their address; the answers come in Google's format. */
export class GoogleGeocoder extends BaseGeocoder {
  static {
    Classes.createClass(GoogleGeocoder, 'core.geo.geocoders.GoogleGeocoder');
  }

  static readonly GOOGLE_GC_FORMAT = 'json';

  getName(): string {
    return 'Google';
  }

  override geocode(address: string): Lookup<GoogleGeocoderResult[]> {
    const text = address.trim();
    return sharePlaces(text, () =>
      find(urls.OSTREL_GC_GEOCODE_URL + makeAccessKey(), { address: encodeURIComponent(text) }),
    );
  }

  override reverseGeocode(lat: number, lng: number): Lookup<GoogleGeocoderResult> {
    return shareAddress(`${lat}_${lng}`, () => {
      const [page] = urls.OSTREL_GC_GEOCODE_URL.split('?');
      const key = consts.GOOGLE_MAP_KEY && `&key=${encodeURIComponent(consts.GOOGLE_MAP_KEY)}`;
      return find(`${page}?latlng={lat},{lng}&language={language}${key}`, { lat, lng }).then(
        ([first]) => first ?? new GoogleGeocoderResult(),
      );
    });
  }
}

/** Who is refused, for example for a wrong key or too many look-ups, gets an answer without places, too. */
const ANSWERED = ['OK', 'ZERO_RESULTS'];

function find(url: string, values: Record<string, unknown>): Lookup<GoogleGeocoderResult[]> {
  const language = appDomain.app.getLocale();
  const filled = format(url, { format: GoogleGeocoder.GOOGLE_GC_FORMAT, language, ...values });
  return hvAjax<PlacesReply>(filled, { dataType: 'json' }).then((reply, _, response) => {
    const { status = 'OK', error_message, results } = reply;
    if (!ANSWERED.includes(status)) return rejected(response, 'error', status, error_message, reply);
    return resolved(toList(results).map(toResult));
  });
}

function toResult(entry: PlaceEntry): GoogleGeocoderResult {
  const result = new GoogleGeocoderResult();
  result.loadFromData(entry);
  return result;
}
