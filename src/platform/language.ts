/** The language that the phone is set to, such as "en-US". */
export const getLanguage = (): string => navigator.language;

/** Tells the browser and screen readers which language the page speaks. */
export function setPageLanguage(tag: string): void {
  document.documentElement.lang = tag;
}
