/** What a push manager may tell its listeners. */
export const PushEvents = { NEW_PUSHES: 'NEW_PUSHES' } as const;
