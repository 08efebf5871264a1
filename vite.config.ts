import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { defineConfig, minifySync, type Plugin } from 'vite';
import version from './src/core/application/version.json' with { type: 'json' };

const service = `http://localhost:${process.env.PORT || 8080}`;

/** Draws the icons that the sources name. */
const icons: Plugin = {
  name: 'icons',
  buildStart: async () => void (await import('./scripts/icons.mjs')),
};

/** A template that a module imports takes its place in the table, under the name of its file. */
const templates: Plugin = {
  name: 'templates',
  enforce: 'pre',
  async resolveId(source, importer, options) {
    if (!importer || !source.endsWith('.html')) return undefined;
    // The scan for packages reads the file itself: an address with a query would end it.
    if ('scan' in options && options.scan) return undefined;
    const found = await this.resolve(source, importer);
    // A build takes whatever ends in ".html" for a page.
    return found && `${found.id}?template`;
  },
  load(id) {
    const [path, query] = id.split('?');
    if (query !== 'template') return undefined;
    // Without the blanks between its elements
    const markup = readFileSync(path, 'utf8').replace(/>\s+</g, '><').trim();
    const table = "import { appDomain } from '#core/system/appDomain';\nappDomain.skins ??= {};\n";
    const code = `${table}appDomain.skins.${basename(path, '.html')} = ${JSON.stringify(markup)};`;
    return { code, moduleType: 'js', moduleSideEffects: true };
  },
};

/** Puts the version beside the start page, where an older one that is still open asks for it. */
const versionFile: Plugin = {
  name: 'version file',
  generateBundle() {
    this.emitFile({ type: 'asset', fileName: 'version.json', source: JSON.stringify(version) });
  },
};

/** Takes the comments out of the one script in `public` that the first page waits for. */
const shortScript: Plugin = {
  name: 'short script',
  writeBundle({ dir = '' }) {
    const path = join(dir, 'lostParts.js');
    // Old browsers read it, too.
    const options = { compress: { target: 'es2017' } };
    if (existsSync(path)) writeFileSync(path, minifySync(path, readFileSync(path, 'utf8'), options).code);
  },
};

export default defineConfig({
  plugins: [icons, templates, versionFile, shortScript],
  // Relative addresses let the built site run in any folder of any web server.
  base: './',
  resolve: {
    alias: [
      // Without requests, effects and promises of its own, which nobody here uses.
      { find: /^jquery$/, replacement: 'jquery/slim' },
      // As a module, which a slow phone reads faster.
      { find: /^leaflet$/, replacement: 'leaflet/dist/leaflet-src.esm.js' },
    ],
  },
  build: {
    target: 'es2022',
    assetsInlineLimit: 2048,
    // What was lost while it was fetched ahead Safari never asks for again, not even after a fresh start.
    modulePreload: false,
    // What the first page needs comes in one file: many small ones compress worse, and each costs a request.
    rolldownOptions: {
      output: { codeSplitting: { groups: [{ name: 'index', tags: ['$initial'] }] } },
    },
  },
  server: { proxy: { '/settings.json': { target: service, changeOrigin: true } } },
});
