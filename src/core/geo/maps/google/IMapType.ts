/** A look of one map that the user can choose, such as roads or satellite pictures. */
export interface IMapType {
  getId(): string;
  apply(): void;
}
