import { prepare } from './setup.mjs';

await prepare();
const { bench } = await import('../bench/tools/run');
await bench();
