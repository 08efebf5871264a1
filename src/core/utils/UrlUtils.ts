import { Classes } from '#core/system/Classes';
import * as address from '#platform/address';

type UrlParams = Record<string, string | number | boolean | null | undefined>;

type PopStateListener = (state: unknown) => void;

const parse = (url?: string): URL => new URL(UrlUtils.getUrlOrHref(url), address.href());

const stops = new Map<PopStateListener, () => void>();

/** Addresses with their parameters (the page's own where none is given), and the way back through the pages. */
export class UrlUtils {
  static {
    Classes.createClass(UrlUtils, 'core.utils.UrlUtils');
  }

  static getUrlOrHref(url?: string): string {
    return url || address.href();
  }

  static getUrlParam(name: string, url?: string): string | undefined {
    return parse(url).searchParams.get(name) ?? undefined;
  }

  static getUrlParams(url?: string): Record<string, string> {
    return Object.fromEntries(parse(url).searchParams);
  }

  static addUrlParams(params: UrlParams, url?: string): string {
    return UrlUtils.setUrlParams({ ...UrlUtils.getUrlParams(url), ...params }, url);
  }

  /** Appends a text that is written as a query already. */
  static addUrlParamsWithoutQuery(text: string, url?: string): string {
    const target = UrlUtils.getUrlOrHref(url);
    return `${target}${/\?./.test(target) ? '&' : '?'}${text}`;
  }

  static deleteUrlParam(name: string, url?: string): string {
    return UrlUtils.addUrlParams({ [name]: null }, url);
  }

  /** The address with these parameters alone; unset ones, those without a name and the fragment are left out. */
  static setUrlParams(params: UrlParams, url?: string): string {
    const query = new URLSearchParams();
    for (const [name, value] of Object.entries(params)) {
      if (name && value !== null && value !== undefined) query.set(name, String(value));
    }
    const text = query.toString();
    return UrlUtils.getUrlWithoutQuery(url) + (text && `?${text}`);
  }

  static getUrlWithoutQuery(url?: string): string {
    const { protocol, host, pathname } = parse(url);
    return `${protocol}//${host}${pathname}`;
  }

  static historyBack(): void {
    address.back();
  }

  static historyForward(): void {
    address.forward();
  }

  static historyGo(steps: number): void {
    address.go(steps);
  }

  /** The state of the current entry. */
  static historyGetState(): unknown {
    return address.getState();
  }

  static historyPushState(state: unknown, title: string, url?: string): void {
    address.pushState(state, title, url);
  }

  static historyReplaceState(state: unknown, title: string, url?: string): void {
    address.replaceState(state, title, url);
  }

  /** The listener gets the state of the entry that the user moved to. */
  static historyOnPopState(listener: PopStateListener): void {
    if (!stops.has(listener)) stops.set(listener, address.onPopState(listener));
  }

  static historyOffPopState(listener: PopStateListener): void {
    stops.get(listener)?.();
    stops.delete(listener);
  }
}
