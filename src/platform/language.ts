/** The languages that the phone names, the nearest first; each may be missing. */
export function getLanguages(): { language?: string; browser?: string; system?: string; user?: string } {
  const [language, system] = navigator.languages;
  return { language: navigator.language || language, system };
}
