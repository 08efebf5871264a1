/** The language that the phone is set to, such as "en-US". */
export const getLanguage = (): string => navigator.language;
