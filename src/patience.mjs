/** Milliseconds that a test waits for what it expects. A busy machine takes its time, and where all is well they cost nothing. */
export const PATIENCE = 30_000;
