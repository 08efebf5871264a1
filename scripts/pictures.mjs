import { prepare } from './setup.mjs';

await prepare();
const { takeAllPictures } = await import('../e2e/pictures');
await takeAllPictures();
