export interface ICarDriver {
  firstName?: string;
  lastName?: string;
  midName?: string;
  /** The one that gets text messages. */
  mobilePhone?: string;
  workPhone?: string;
  homePhone?: string;
  /** To the question by which the service recognises the driver. */
  answer?: string;
}
