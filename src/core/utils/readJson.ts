/** What a stored text holds; nothing where there is none, or it can't be read. */
export function readJson<T>(text: string | null): T | undefined {
  try {
    return JSON.parse(text ?? '') ?? undefined;
  } catch {
    return undefined;
  }
}
