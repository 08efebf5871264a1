import { consts } from '#core/consts/constants';
import { hvAjax } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { BaseGeocoder } from './BaseGeocoder';
import { type AddressReply, OstrelGeocoderResult } from './OstrelGeocoderResult';
import { type Lookup, shareLookups } from './shareLookups';

const shareAddress = shareLookups<OstrelGeocoderResult>();

/** Finds the address of a position on the service's own geocoding server. */
export class OstrelGeocoder extends BaseGeocoder {
  static {
    Classes.createClass(OstrelGeocoder, 'core.geo.geocoders.OstrelGeocoder');
  }

  getName(): string {
    return 'Ostrel';
  }

  override reverseGeocode(lat: number, lng: number): Lookup<OstrelGeocoderResult> {
    return shareAddress(`${lat}_${lng}`, () => {
      const language = appDomain.app.getLocale();
      const url = format(urls.OSTREL_GEOCODING_URL, { format: 'short_json', lat, lng, language });
      return hvAjax<AddressReply>(url + makeAccessKey(), { dataType: 'json' }).then((reply) => {
        const result = new OstrelGeocoderResult();
        result.loadFromData(reply);
        return result;
      });
    });
  }
}

/** What names this deployment to the geocoding server, at the end of an address. */
export const makeAccessKey = (): string =>
  consts.APP_MAP_KEY ? `&access_key=${encodeURIComponent(consts.APP_MAP_KEY)}` : '';
