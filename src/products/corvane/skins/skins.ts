import { appDomain } from '#core/system/appDomain';

const files = import.meta.glob<string>('./*.html', { query: '?raw', import: 'default', eager: true });

/** The template table: the markup of each file here, by the file's name, without the blanks between its elements. */
appDomain.skins = Object.fromEntries(
  Object.entries(files).map(([path, markup]) => [path.slice(2, -5), markup.replace(/>\s+</g, '><').trim()]),
);
