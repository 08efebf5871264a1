import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { href, navigate } from '#platform/address';
import { alert } from '#platform/dialogs';

declare module '#core/system/appDomain' {
  interface AppDomain {
    /** Tells the user that the application can't start, and lets him try again. Without a reason it has no connection. */
    tellStartFailed(reason?: string, retry?: () => void): void;
  }
}

/** Without a connection the texts may be missing too. */
const text = (id: string, missing: string): string => Strings.get(id) || missing;

appDomain.tellStartFailed = (reason, retry = () => navigate(href())) => {
  const message = reason ?? text('INTERNET_ERROR', 'Connection error. Check the network settings.');
  alert(message, text('ERROR', 'Error!'), text('TRY_AGAIN', 'Try again'), retry);
};
