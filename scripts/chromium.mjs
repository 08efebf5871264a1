import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'];

const { HOME, PROGRAMFILES, LOCALAPPDATA, 'PROGRAMFILES(X86)': OLD_PROGRAMFILES } = process.env;

/** Where a Mac and Windows keep the browsers that are no command. */
const APPLICATIONS = [
  ...['Chromium', 'Google Chrome', 'Microsoft Edge'].flatMap((name) =>
    ['', HOME].map((home) => `${home}/Applications/${name}.app/Contents/MacOS/${name}`),
  ),
  ...['Google/Chrome', 'Microsoft/Edge'].flatMap((name) =>
    [PROGRAMFILES, OLD_PROGRAMFILES, LOCALAPPDATA].map(
      (folder) => `${folder}/${name}/Application/${name.endsWith('Edge') ? 'msedge' : 'chrome'}.exe`,
    ),
  ),
];

/** @param {string} path */
const isProgram = (path) => {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
};

/** The path of a Chromium: the one that CHROMIUM names, else the first found on this machine. */
export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const paths = folders.flatMap((folder) => NAMES.map((name) => join(folder, name)));
  return process.env.CHROMIUM || [...paths, ...APPLICATIONS].find(isProgram);
}
