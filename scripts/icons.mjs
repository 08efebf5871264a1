// Draws the application's pictures from Tabler's icons: the strips that the image table addresses, and the
// style sheets with those icons that templates and style sheets name: class="icon icon-car", var(--icon-car).
// The checks, the pictures and the start run it.
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';

const ROOT = new URL('../', import.meta.url);
const STYLES = new URL('src/products/corvane/skins/styles/', ROOT);

/** Where whatever is on the first page names its icons. */
const ENTRANCE = [
  'src/core/ui/common/',
  'src/core/ui/sign_in/',
  'src/products/corvane/ui/sign_in/',
  'src/products/corvane/skins/styles/patterns.css',
];
const ENTRANCE_ICONS = ['car', 'truck', 'motorbike', 'eye', 'eye-off'];

/** The styles that the image table and the controls name, as `halvern-<style>-Icon`, and their icons. */
const STYLE_ICONS = {
  gear: 'settings',
  gearGreen: 'settings',
  key: 'key',
  keyGreen: 'key',
  keyRed: 'key-off',
  tachometer: 'gauge',
  carBattary: 'battery-automotive',
  carBattery: 'battery-automotive',
  carBattaryRed: 'battery-1',
  voltage: 'bolt',
  simpleBattery: 'battery-3',
  sparkPlug: 'lock',
  world: 'satellite',
  temperatureHigh: 'temperature',
  ruler: 'route',
  clock: 'tool',
  search: 'current-location',
  privacy: 'shield-lock',
  engine: 'engine',
  car: 'car',
  truck: 'truck',
  motorbike: 'motorbike',
  engineLock: 'lock',
  engineUnLock: 'lock-open',
  serviceModeOn: 'tools',
  serviceModeOff: 'tools-off',
  sirenOn: 'bell-ringing',
  sirenOff: 'bell-off',
  exclamationRed: 'alert-circle',
  crashRed: 'car-crash',
  tagNotFound: 'tag-off',
};

/** Styles that tell good or bad news keep their colour wherever they stand. */
const MEANINGS = {
  good: ['keyGreen'],
  bad: ['keyRed', 'carBattaryRed', 'exclamationRed', 'crashRed', 'tagNotFound'],
};

const tokens = readFileSync(new URL('tokens.css', STYLES), 'utf8');

/** Leaves a file alone that would stay the same. @param {URL} file @param {string} text */
function writeChanged(file, text) {
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
}

/** @param {string} name The name of a colour among the design tokens. */
function colour(name) {
  const found = tokens.match(new RegExp(`--${name}: (#\\w+);`));
  if (!found) throw new Error(`No colour --${name}`);
  return found[1];
}

/** @param {string} name @param {'outline' | 'filled'} [kind] */
function path(name, kind = 'outline') {
  const file = new URL(`node_modules/@tabler/icons/icons/${kind}/${name}.svg`, ROOT);
  return [...readFileSync(file, 'utf8').matchAll(/<path d="([^"]+)"/g)].map(([, d]) => d).join('');
}

const LINE = `fill='none' stroke-linecap='round' stroke-linejoin='round'`;

/** @param {string} name @param {string} attributes */
const outline = (name, attributes) => `<path ${LINE} ${attributes} d='${path(name)}'/>`;

/** @param {string} name @param {string} fill */
const solid = (name, fill) => `<path fill='${fill}' d='${path(name, 'filled')}'/>`;

/**
 * A white icon of a given scale about a point. @param {string} name
 * @param {number} x @param {number} y @param {number} scale
 */
function white(name, x, y, scale) {
  const isSolid = name === 'navigation' || name === 'player-pause';
  const icon = isSolid
    ? solid(name, '#fff')
    : outline(name, `stroke='#fff' stroke-width='${(1.4 / scale).toFixed(1)}'`);
  return `<g transform='translate(${x} ${y}) scale(${scale}) translate(-12 -12)'>${icon}</g>`;
}

/**
 * A white icon on a disc. A level of one to three stands below it as that many dots.
 * @param {string} name @param {string} [fill] @param {number} [level]
 */
function disc(name, fill = 'brand', level = 0) {
  const dots = Array.from({ length: level }, (_, i) => 12 + (i - (level - 1) / 2) * 3.6);
  return (
    `<circle cx='12' cy='12' r='11' fill='${colour(fill)}' stroke='#fff' stroke-width='1.4'/>` +
    (level ? white(name, 12, 9.6, 0.5) : white(name, 12, 12, 0.58)) +
    dots.map((x) => `<circle cx='${x}' cy='18.2' r='1.3' fill='#fff'/>`).join('')
  );
}

/** @typedef {[x: number, drawing: string]} Picture A drawing on a field of 24 by 24, and its place. */

/**
 * Writes a strip of pictures that all have one size.
 * @param {string} name @param {number} size @param {Picture[]} pictures
 */
function strip(name, size, pictures) {
  const width = Math.max(...pictures.map(([x]) => x)) + size;
  const scale = size === 24 ? '' : ` scale(${size / 24})`;
  write(
    name,
    width,
    size,
    pictures.map(([x, drawing]) => `<g transform='translate(${x})${scale}'>${drawing}</g>`),
  );
}

/** @param {string} name @param {number} width @param {number} height @param {string[]} drawings */
function write(name, width, height, drawings) {
  const size = `width='${width}' height='${height}' viewBox='0 0 ${width} ${height}'`;
  const text = `<svg xmlns='http://www.w3.org/2000/svg' ${size}>\n${drawings.join('\n')}\n</svg>\n`;
  writeChanged(new URL(`public/res/images/${name}.svg`, ROOT), text.replaceAll("'", '"'));
}

/** What happened to a vehicle, by the number of its picture. @type {Record<number, string>} */
const HISTORY = {
  0: disc('engine'),
  1: disc('map-pin'),
  2: disc('shield-lock'),
  3: disc('power'),
  4: disc('current-location'),
  5: disc('key'),
  6: disc('satellite'),
  7: disc('lock'),
  8: disc('temperature'),
  9: disc('route'),
  11: disc('gauge'),
  12: disc('battery-automotive'),
  13: disc('settings'),
  14: disc('battery-1'),
  15: disc('send'),
  16: disc('history'),
  17: disc('bell-ringing', 'bad'),
  18: disc('alert-triangle', 'bad'),
  19: disc('key', 'good'),
  20: disc('key-off', 'bad'),
  22: disc('lock-open', 'good'),
  23: disc('lock', 'bad'),
};
const history = Object.entries(HISTORY).map(([index, drawing]) => /** @type {const} */ ([+index, drawing]));

strip('historyicons_56', 30, [
  ...history.map(([index, drawing]) => /** @type {Picture} */ ([index * 30, drawing])),
  [781, disc('hourglass')],
  [813, disc('tool')],
]);
strip(
  'historyicons_map_24',
  24,
  history.map(([index, drawing]) => [index * 24, drawing]),
);
strip('sensors_60_3', 20, [[265, disc('clock')]]);
strip('sensor_status_15', 15, [
  [0, solid('circle-minus', colour('muted'))],
  [15, solid('circle-check', colour('good'))],
  [30, solid('alert-triangle', colour('amber'))],
]);
strip('tracker_status_icons', 24, [
  [0, disc('question-mark', 'muted')],
  [27, disc('navigation', 'accent')],
  [54, disc('player-pause', 'amber')],
  [81, disc('letter-p')],
  [108, disc('lock', 'bad')],
  [135, disc('eye-off', 'muted')],
]);

// The table reads this strip at two scales whose offsets differ by up to a pixel: each picture stands
// between its two places.
strip('trip_events_map', 24, [
  [0, disc('chevrons-up', 'amber', 1)],
  [25.6, disc('corner-up-right', 'amber', 1)],
  [50.7, disc('chevrons-down', 'amber', 1)],
  [75.8, disc('chevrons-up', 'amber', 2)],
  [100.4, disc('corner-up-right', 'amber', 2)],
  [126, disc('chevrons-down', 'amber', 2)],
  [151.6, disc('chevrons-up', 'bad', 3)],
  [176.7, disc('corner-up-right', 'bad', 3)],
  [201.8, disc('chevrons-down', 'bad', 3)],
  [227.2, disc('hourglass', 'muted')],
  [252, disc('gauge', 'bad', 3)],
  [277, disc('gauge', 'amber', 2)],
  [301.9, disc('gauge', 'amber', 1)],
  [326.8, disc('gauge')],
]);

/** A flag whose pole ends at the lower left corner. @param {string} name @param {string} fill */
const flag = (name, fill) =>
  `<path d='M.7 25.3v-21a3.6 3.6 0 0 1 3.6 -3.6h9.4a3.6 3.6 0 0 1 3.6 3.6v9.4a3.6 3.6 0 0 1 -3.6 3.6h-9v8z' ` +
  `fill='${colour(fill)}' stroke='#fff' stroke-width='1.4'/>${white(name, 9, 9, 0.54)}`;

/** An end of a route: hollow, since the vehicle itself is a full dot. @param {number} x @param {string} ring */
const end = (x, ring) =>
  `<circle cx='${x}' cy='13' r='8' fill='#fff'/>` +
  `<circle cx='${x}' cy='13' r='5.5' fill='#fff' stroke='${colour(ring)}' stroke-width='3.4'/>`;

write('route_markers', 138, 26, [
  flag('letter-p', 'brand'),
  `<g transform='translate(20)'>${flag('player-pause', 'amber')}</g>`,
  end(109, 'accent'),
  end(129, 'brand'),
]);

/** A pin whose tip ends in the middle of the lower edge. @param {string} fill @param {string} mark */
const pin = (fill, mark) =>
  `<g transform='translate(16 31.2) scale(1.4) translate(-12 -22.5)'>` +
  `<path d='${path('map-pin', 'filled')}' fill='${colour(fill)}' stroke='#fff' stroke-width='1'/>${mark}</g>`;

write('Map-Marker-fiol', 32, 32, [pin('brand', `<circle cx='12' cy='11' r='3.2' fill='#fff'/>`)]);
write('placemarker', 32, 32, [
  pin('amber', `<circle cx='12' cy='11' r='5' fill='${colour('amber')}'/>${white('star', 12, 11, 0.42)}`),
]);
strip('trackermarker', 44, [[0, disc('car', 'accent')]]);
write('usermarker', 44, 44, [
  `<circle cx='22' cy='22' r='22' fill='${colour('brand')}' fill-opacity='.16'/>`,
  `<circle cx='22' cy='22' r='9' fill='${colour('brand')}' stroke='#fff' stroke-width='3.6'/>`,
]);

/** @param {string} name */
function mask(name) {
  const stroke = `stroke='black' stroke-width='2'`;
  const svg = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 24 24'>${outline(name, stroke)}</svg>`;
  return `url("data:image/svg+xml,${svg.replaceAll('<', '%3C').replaceAll('>', '%3E')}")`;
}

/** @param {string[]} selectors @param {string[]} declarations */
const rule = (selectors, declarations) =>
  `${selectors.join(',\n')} {\n${declarations.map((text) => `  ${text};\n`).join('')}}\n`;

/** @param {string} style */
const styleClass = (style) => `.halvern-${style}-Icon`;

/** The icon of each class that is given. The eye of a password field shows what a tap on it does. */
const CLASS_ICONS = Object.entries(STYLE_ICONS)
  .map(([style, icon]) => [styleClass(style), icon])
  .concat([
    ['.halvern-Eye-Icon-Hide', 'eye'],
    ['.halvern-Eye-Icon-Show', 'eye-off'],
  ]);

/** The icons that files name. @param {string[]} files */
const findIcons = (files) => {
  const text = files.map((file) => readFileSync(new URL(file, ROOT), 'utf8')).join(' ');
  return [...text.matchAll(/(?<![a-z]-)\bicon-([a-z\d-]+)/g)]
    .map(([, name]) => name)
    .filter((name) => name !== 'size');
};

/** @param {string} file */
const isOnFirstPage = (file) =>
  ENTRANCE.some((place) => file.startsWith(place)) && !file.startsWith('src/core/ui/common/more/');

const sources = readdirSync(new URL('src', ROOT), { recursive: true })
  .map((file) => `src/${String(file).replaceAll('\\', '/')}`)
  .filter((file) => /\.(html|css|ts)$/.test(file) && !/[iI]cons\.css$|\.test\.ts$/.test(file));
const entrance = new Set([...findIcons(sources.filter(isOnFirstPage)), ...ENTRANCE_ICONS]);
const all = new Set([...findIcons([...sources, 'gallery/controls.html']), ...Object.values(STYLE_ICONS)]);

/** The rules that give each icon to its classes. @param {Iterable<string>} icons */
function draw(icons) {
  const names = [...icons].sort();
  return [
    rule(
      [':root'],
      names.map((icon) => `--icon-${icon}: ${mask(icon)}`),
    ),
    ...names.map((icon) => {
      const given = CLASS_ICONS.filter(([, name]) => name === icon).map(([name]) => name);
      return rule([`.icon-${icon}`, ...given], [`--icon: var(--icon-${icon})`]);
    }),
  ];
}

/** How an icon stands in its element: on the first page, or on those behind it. @param {boolean} isFirst */
const place = (isFirst) =>
  rule(
    [
      ...(isFirst ? ['.icon', '.with-icon::before'] : []),
      ...CLASS_ICONS.filter(([, icon]) => entrance.has(icon) === isFirst).map(([name]) => name),
    ],
    [
      'display: inline-block',
      'flex: none',
      'width: var(--icon-size, calc(12px + 0.75rem))',
      'height: var(--icon-size, calc(12px + 0.75rem))',
      'vertical-align: middle',
      'background: var(--mark, currentColor)',
      'mask: var(--icon) center / contain no-repeat',
      'forced-color-adjust: none',
    ],
  );

const NOTE = '/* Written by scripts/icons.mjs. */\n';

/** @param {string} name @param {string[]} rules */
const writeStyles = (name, rules) => writeChanged(new URL(name, STYLES), [NOTE, ...rules].join('\n'));

writeStyles('icons.css', [place(true), rule(['.with-icon::before'], ['content: ""']), ...draw(entrance)]);
writeStyles('laterIcons.css', [
  place(false),
  ...draw([...all].filter((icon) => !entrance.has(icon))),
  ...Object.entries(MEANINGS).map(([token, styles]) =>
    rule(styles.map(styleClass), [`background-color: var(--mark, var(--${token}))`]),
  ),
]);
