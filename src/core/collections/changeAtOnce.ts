/** Makes several changes of a list, of which its listeners hear as one; also when the job breaks off. */
export function changeAtOnce(list: { beginChange(): void; endChange(): void }, job: () => void): void {
  list.beginChange();
  try {
    job();
  } finally {
    list.endChange();
  }
}
