import { appDomain } from '#core/system/appDomain';

/** Whether who is there came with a session from another application: he has no password, and owns nothing here. */
export const isGuest = (): boolean => appDomain.app.getUser().getUserLoader().getIsGuest();
