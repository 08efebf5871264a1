/** Something that holds a piece of data. */
export interface IDataContainer<T = unknown> {
  getData(): T;
}
