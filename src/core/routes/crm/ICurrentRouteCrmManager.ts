import type { IRouteCrmManager } from './IRouteCrmManager';

export type ICurrentRouteCrmManager = IRouteCrmManager;
