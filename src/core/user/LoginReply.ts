/** The answer to a sign-in. */
export interface LoginReply {
  sessionid: string;
  /** The login as the server spells it. */
  Login?: string;
  /** Not "0" at the account's first sign-in. */
  IsFirstLogin?: string;
  /** "true", in capital or small letters, when the user has to choose a new password. */
  needpasswordchange?: string;
  /** What the data server of the session is called, and its address without the "/" at the end. */
  server?: string;
  serverurl?: string;
  /** Where the session is to be continued. */
  url?: string;
  /** "True" when this version of the application is no longer served. */
  needapplicationupdate?: string;
  appversionstatus?: string;
  appversionmessage?: string;
}
