import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import type { EndPoint } from '../world/World';
import type { Data } from '../xml';

/** Names the account servers: the first one to try, then the others. */
export const pages: Pages = {
  'GET selector/xml': (context) => {
    context.checkApplicationKey('appkey');
    // A client that recovers a password does not know the login and sends it empty.
    for (const name of ['login', 'lang', 'prefix']) context.text(name);
    if (!/^-?\d+(\.\d+)?$/.test(context.text('tz'))) reject('tz is no number');

    const [first, ...others] = Object.entries(context.world.endPoints);
    return {
      endpoint: first && addresses(context, ...first),
      alternatives: {
        alternative: others.map(([name, endPoint]) => ({
          rank: endPoint.rank,
          endpoint: addresses(context, name, endPoint),
        })),
      },
    };
  },
};

function addresses({ origin }: Context, name: string, { backup }: EndPoint): Data {
  return {
    primary: `${origin}/accounts/${name}/`,
    backup: backup && `${origin}/accounts/${backup}/`,
    scoring: `${origin}/scoring/`,
    geocoding: `${origin}/geocoding`,
  };
}
