/** What stays when the application's user is changed or his managers are made anew. */
export interface UserChangeOptions {
  /** `false` keeps the present user object. */
  createNewUser?: boolean;
  /** Keeps the login and password with which the user can sign in again without typing. */
  keepUserCache?: boolean;
  keepPin?: boolean;
}
