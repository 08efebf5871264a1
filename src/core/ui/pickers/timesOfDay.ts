export interface TimeOfDay {
  /** In minutes after midnight. */
  val: number;
}

/** The times of a day from midnight on, so many minutes apart. */
export const listTimesOfDay = (step: number): readonly TimeOfDay[] =>
  Array.from({ length: Math.ceil((24 * 60) / step) }, (_, index) => ({ val: index * step }));
