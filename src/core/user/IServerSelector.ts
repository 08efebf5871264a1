import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { LoginReply } from './LoginReply';

/** A server that holds accounts, with the services that belong to it. */
export interface EndPoint {
  crm: string;
  scoring?: string;
  geocoding?: string;
}

/** Finds the end point that holds an account, and remembers it for the login. */
export interface IServerSelector {
  getCurrentUrl(login: string): string | undefined;
  setCurrentUrl(login: string, endPoint: EndPoint): void;
  getScoringUrl(login: string): string | undefined;
  getGeocodeUrl(login: string): string | undefined;
  /** Signs in with a password, or goes on with a session. */
  authorize(login?: string, password?: string, sessionId?: string): Outcome<[LoginReply], RequestFailure>;
}
