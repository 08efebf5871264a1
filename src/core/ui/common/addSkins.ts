import { appDomain } from '#core/system/appDomain';

/** Adds templates to the table, by the names of their files, without the blanks between their elements. */
export function addSkins(files: Record<string, string>): void {
  const skins = Object.entries(files).map(([path, markup]) => [
    path.slice(path.lastIndexOf('/') + 1, -'.html'.length),
    markup.replace(/>\s+</g, '><').trim(),
  ]);
  appDomain.skins = { ...appDomain.skins, ...Object.fromEntries(skins) };
}
