/** Takes away the picture that covers the page until the first screen stands. */
export const hideSplash = (): void => document.getElementById('splash')?.remove();
