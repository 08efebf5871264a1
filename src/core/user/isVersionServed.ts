import { consts } from '#core/consts/constants';
import type { LoginReply } from './LoginReply';

/** Whether the server goes on with this version of the application, though perhaps not for long. */
export function isVersionServed({ needapplicationupdate, appversionstatus }: LoginReply): boolean {
  const { LIVE, RETIRING } = consts.VERSION_STATUS;
  return needapplicationupdate !== 'True' || appversionstatus === LIVE || appversionstatus === RETIRING;
}
