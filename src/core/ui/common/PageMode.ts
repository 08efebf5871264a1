/** How pages lie on the screen: one at a time, or side by side where there is room. */
export const PageMode = { COMPACT: 'compact', FULL: 'full' } as const;

export type PageMode = (typeof PageMode)[keyof typeof PageMode];
