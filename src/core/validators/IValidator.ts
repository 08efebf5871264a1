/** Decides whether something that the user typed is acceptable. */
export interface IValidator {
  /** The result of the last validation; false before any. */
  getIsValid(): boolean;
  getErrorMessage(): string;
  getErrorCode(): number;
  validate(...values: unknown[]): boolean;
}
