import { readdirSync } from 'node:fs';
import type { Pages } from '../Context';

const topics = readdirSync(new URL('.', import.meta.url)).filter((file) => file !== 'index.ts');
const modules: { pages: Pages }[] = await Promise.all(
  topics.map((file) => import(/* @vite-ignore */ `./${file}`)),
);

/** Every page of the service. A new topic is one more file beside this one. */
export const pages: Pages = Object.assign({}, ...modules.map((module) => module.pages));
