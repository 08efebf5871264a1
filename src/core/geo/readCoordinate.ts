/** A coordinate as a service may write it; "not a number" for one that lies nowhere on earth. */
export function readCoordinate(value: unknown, most: 90 | 180): number {
  const coordinate = Number.parseFloat(String(value).replace(',', '.'));
  return Math.abs(coordinate) <= most ? coordinate : Number.NaN;
}
