/** What kind of value a command's parameter takes. */
export const CommandParamTypes = { INT: 'INT' } as const;

export type CommandParamTypes = (typeof CommandParamTypes)[keyof typeof CommandParamTypes];
