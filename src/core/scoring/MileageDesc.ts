/** How far a vehicle went in some time. */
export interface MileageDesc {
  /** In kilometres. */
  mileage: number;
  from: Date;
  /** The same as `from` for a whole day or month. */
  to: Date;
}
