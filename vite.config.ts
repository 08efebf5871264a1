import { defineConfig, type Plugin } from 'vite';

const service = `http://localhost:${process.env.PORT || 8080}`;

/** Draws the icons that the sources name. */
const icons: Plugin = {
  name: 'icons',
  buildStart: async () => void (await import('./scripts/icons.mjs')),
};

export default defineConfig({
  plugins: [icons],
  // Relative addresses let the built site run in any folder of any web server.
  base: './',
  // Without requests, effects and promises of its own, which nobody here uses.
  resolve: { alias: { jquery: 'jquery/slim' } },
  build: {
    target: 'es2022',
    assetsInlineLimit: 2048,
    // What the first page needs comes in one file: many small ones compress worse, and each costs a request.
    rolldownOptions: {
      output: { codeSplitting: { groups: [{ name: 'index', tags: ['$initial'] }] } },
    },
  },
  server: { proxy: { '/settings.json': { target: service, changeOrigin: true } } },
});
