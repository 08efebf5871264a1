import { prepare } from './setup.mjs';

await prepare();
const { bench } = await import('../bench/tools/run');
process.exitCode = (await bench()) ? 1 : 0;
