import { chooseFile } from './chooseFile';
import { resolveRoot } from './files';

/** Lets the phone's user copy one of his files into the application's own, where a browser keeps them apart. */
export async function importFile(extension: string): Promise<void> {
  const file = await chooseFile({ accept: extension });
  if (!file.name.endsWith(extension)) throw new Error(`${file.name} does not end in ${extension}`);
  const root = await resolveRoot('external');
  const entry = await root.getFile(file.name, { create: true });
  await entry.replace(file);
}
