import { expect, test, vi } from 'vitest';
import { UrlUtils } from './UrlUtils';

const PAGE = 'https://host:8080/app/start.html';

test.each<[string, string]>([
  [UrlUtils.setUrlParams({ a: 'x y', b: null, '': 1 }, `${PAGE}?c=1#top`), `${PAGE}?a=x+y`],
  [UrlUtils.setUrlParams({}, `${PAGE}?c=1`), PAGE],
  [UrlUtils.addUrlParams({ locale: 'en_US' }, `${PAGE}?c=%26&locale=de_DE`), `${PAGE}?c=%26&locale=en_US`],
  [UrlUtils.deleteUrlParam('sessionid', `${PAGE}?sessionid=1&c=2`), `${PAGE}?c=2`],
  [UrlUtils.addUrlParamsWithoutQuery('k=v', PAGE), `${PAGE}?k=v`],
  [UrlUtils.addUrlParamsWithoutQuery('k=v', `${PAGE}?`), `${PAGE}??k=v`],
  [UrlUtils.addUrlParamsWithoutQuery('k=v', `${PAGE}?c=1`), `${PAGE}?c=1&k=v`],
])('address %#', (given, expected) => expect(given).toBe(expected));

test('a parameter is read decoded, a missing one is absent', () => {
  expect(UrlUtils.getUrlParam('a', `${PAGE}?a=x+%C3%A9`)).toBe('x é');
  expect(UrlUtils.getUrlParam('constructor', PAGE)).toBeUndefined();
  expect(UrlUtils.getUrlOrHref('')).toBe(location.href);
});

test('a step back tells the state of the entry it ends on', async () => {
  const listener = vi.fn();
  UrlUtils.historyReplaceState({ page: 'first' }, '');
  UrlUtils.historyPushState({ page: 'second' }, '');
  UrlUtils.historyOnPopState(listener);
  UrlUtils.historyBack();
  await vi.waitFor(() => expect(listener).toHaveBeenCalledExactlyOnceWith({ page: 'first' }));
  UrlUtils.historyOffPopState(listener);
  dispatchEvent(new PopStateEvent('popstate'));
  expect(listener).toHaveBeenCalledTimes(1);
});
