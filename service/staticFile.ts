/*
 * Reads a file beneath a folder and wraps it with the content type of its extension.
 */
import { readFile } from 'node:fs/promises';
import { extname, resolve, sep } from 'node:path';
import { Content } from './Context';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** A file of the folder by the path of an address; nothing for one that is not in it. */
export async function staticFile(folder: string, path: string): Promise<Content | undefined> {
  const root = resolve(folder);
  // The leading "./" keeps a path that begins with a slash from replacing the root.
  const file = resolve(root, `./${path || 'index.html'}`);
  // By now each ".." is resolved. The separator keeps a neighbour such as "site-old" from passing
  // for "site".
  if (!file.startsWith(root + sep)) return undefined;
  const type = TYPES[extname(file)] ?? 'application/octet-stream';
  // A failed read, as of a missing file or a folder, also gives nothing.
  return readFile(file).then(
    (body) => new Content(type, body),
    () => undefined,
  );
}
