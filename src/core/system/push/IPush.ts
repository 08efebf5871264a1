/** A notification that the phone was sent. */
export interface IPush {
  getMessage(): string | undefined;
  getSound(): string | undefined;
}
