const STAND_INS = {
  '/maps/api/js': '/src/core/geo/maps/google/mapApi.fixture.ts',
  '/api': '/src/core/geo/maps/baidu/baiduApi.fixture.ts',
};

/**
 * For tests: serves stand-ins for the map providers' scripts, which call a function of the page when they are ready.
 *
 * @type {import('vite').Plugin}
 */
export const mapScripts = {
  name: 'map-scripts',
  configureServer({ middlewares }) {
    for (const [address, module] of Object.entries(STAND_INS))
      middlewares.use(address, ({ url = '' }, response) => {
        const callback = new URLSearchParams(url.split('?')[1]).get('callback');
        response.end(`import('${module}').then(() => window.${callback}())`);
      });
  },
};
