import { parseAddress } from './address';
import { type FileEntry, resolveRoot } from './files';
import { fetchWithin, isPage } from './http';

/** Milliseconds: enough for a photo over a poor connection, and an end for a server that never answers. */
const TIMEOUT = 600_000;

/** So many bytes show whether somebody has answered with a page of his own. */
const PAGE_START = 1000;

/** Why a transfer failed, by the codes that callers know. */
const TransferErrorCode = { FILE_NOT_FOUND: 1, INVALID_URL: 2, CONNECTION: 3 } as const;

/** Where a file comes from and where it goes. */
interface Ends {
  source: string;
  target: string;
}

export interface TransferFailure extends Ends {
  code: number;
  httpStatus?: number;
}

export interface UploadOptions {
  fileKey?: string;
  fileName?: string;
  mimeType?: string;
  params?: Record<string, string>;
  headers?: Record<string, string>;
}

export interface UploadResult {
  responseCode: number;
  response: string;
  bytesSent: number;
}

const failure = (code: number, ends: Ends, httpStatus?: number): TransferFailure => ({
  code,
  ...ends,
  httpStatus,
});

/** The content of a file of the application's data directory, or behind the address that a camera gives a picture. */
async function readSource(path: string): Promise<Blob> {
  if (/^(blob|data):/.test(path)) return (await fetch(path)).blob();
  return (await (await resolveRoot('data')).getFile(path)).file();
}

/** Sends a file as a form. Rejects with a `TransferFailure`. */
export async function upload(path: string, url: string, options: UploadOptions = {}): Promise<UploadResult> {
  const {
    fileKey = 'file',
    fileName = path.split('/').pop()!,
    mimeType = 'text/plain',
    params,
    headers,
  } = options;
  const ends = { source: path, target: url };
  const form = new FormData();
  for (const [name, value] of Object.entries(params ?? {})) form.append(name, value);
  let size: number;
  try {
    const file = await readSource(path);
    size = file.size;
    form.append(fileKey, new Blob([file], { type: mimeType }), fileName);
  } catch {
    throw failure(TransferErrorCode.FILE_NOT_FOUND, ends);
  }
  const { status, body } = await request(url, ends, { method: 'POST', body: form, headers });
  return { responseCode: status, response: await body.text(), bytesSent: size };
}

/** Fetches an address into a file of the application's data directory. Rejects with a `TransferFailure`. */
export async function download(
  url: string,
  path: string,
  headers?: Record<string, string>,
): Promise<FileEntry> {
  const ends = { source: url, target: path };
  const { body } = await request(url, ends, { headers });
  try {
    const file = await (await resolveRoot('data')).getFile(path, { create: true });
    await file.replace(body);
    return file;
  } catch {
    throw failure(TransferErrorCode.FILE_NOT_FOUND, ends);
  }
}

async function request(url: string, ends: Ends, init: RequestInit): Promise<{ status: number; body: Blob }> {
  let status: number | undefined;
  try {
    const read = async (reply: Response) => ({ reply, body: await reply.blob() });
    const { reply, body } = await fetchWithin(TIMEOUT, url, init, read);
    if (reply.ok && !isPage(await body.slice(0, PAGE_START).text())) return { status: reply.status, body };
    status = reply.status;
  } catch {
    if (!parseAddress(url)) throw failure(TransferErrorCode.INVALID_URL, ends);
  }
  throw failure(TransferErrorCode.CONNECTION, ends, status);
}
