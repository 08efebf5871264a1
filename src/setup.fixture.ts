import { vi } from 'vitest';
import { PATIENCE } from '../scripts/patience.mjs';

// Runs before each file of tests: those of one window share its storage, where the last one's login leads to its service.
localStorage.clear();

const { waitFor, waitUntil } = vi;
const bePatient = (options?: Parameters<typeof waitFor>[1]) =>
  typeof options === 'number' ? options : { timeout: PATIENCE, ...options };
vi.waitFor = (check, options) => waitFor(check, bePatient(options));
vi.waitUntil = (check, options) => waitUntil(check, bePatient(options));
