/** An object that is kept as JSON and filled from it again. */
export interface IJsonSerializable<D extends object = object> {
  loadFromJson(data?: Partial<D> | null): void;
  saveToJson(): D;
}
