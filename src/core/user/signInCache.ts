import { appDomain } from '#core/system/appDomain';
import { readJson } from '#core/utils/readJson';
import type { AccountInfoReply } from './AccountInfoReply';
import type { LoginReply } from './LoginReply';

/** What is remembered of a sign-in, by the name of its entry. */
interface Entries {
  loginPass: { login: string; pass: string };
  authorize: LoginReply;
  userData: AccountInfoReply;
}

type EntryId = keyof Entries;

const getKey = (id: EntryId): string => `userData_${id}`;

/** Remembers what a user signed in with and what the server answered, until the next one signs in. */
export const signInCache = {
  /** A login and password without the PIN that guards them are as good as none. */
  getText(id: EntryId): string | null {
    const storage = appDomain.app.getLocalStorage();
    return id === 'loginPass' && !storage.getItem('pin') ? null : storage.getItem(getKey(id));
  },

  /** Nothing when the entry is missing or can't be read. */
  load<Id extends EntryId>(id: Id): Partial<Entries[Id]> | undefined {
    return readJson(signInCache.getText(id));
  },

  save<Id extends EntryId>(id: Id, entry: Entries[Id]): boolean {
    return appDomain.app.getLocalStorage().setItem(getKey(id), JSON.stringify(entry));
  },

  clear(...ids: EntryId[]): void {
    for (const id of ids) appDomain.app.getLocalStorage().removeItem(getKey(id));
  },
};
