/** Hears of a change; the flags tell what kind of change it was. */
export type ChangeListener = (flags: number) => void;

/** Something that tells of its changes. */
export interface IChangable {
  onCBChange(listener: ChangeListener): boolean;
  offCBChange(listener: ChangeListener): boolean;
}
