import { prepare } from './setup.mjs';

await prepare();
const { takeAllPictures } = await import('../gallery/pictures');
// npm run pictures -- mainMenu tracker
await takeAllPictures(process.argv.slice(2));
