import { type DirectoryEntry, type FileEntry, FileError, resolveRoot } from './files';

/** Why a transfer failed, by the codes that callers know. */
export const TransferErrorCode = { FILE_NOT_FOUND: 1, INVALID_URL: 2, CONNECTION: 3, ABORT: 4 } as const;

export interface TransferFailure {
  code: number;
  source: string;
  target: string;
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

const failure = (code: number, source: string, target: string, httpStatus?: number): TransferFailure => ({
  code,
  source,
  target,
  httpStatus,
});

/** Sends a file of the application's data directory as a form. Rejects with a `TransferFailure`. */
export async function upload(path: string, url: string, options: UploadOptions = {}): Promise<UploadResult> {
  const {
    fileKey = 'file',
    fileName = path.split('/').pop()!,
    mimeType = 'text/plain',
    params,
    headers,
  } = options;
  const form = new FormData();
  for (const [name, value] of Object.entries(params ?? {})) form.append(name, value);
  let size: number;
  try {
    const file = await (await (await resolveRoot('data')).getFile(path)).file();
    size = file.size;
    form.append(fileKey, new Blob([file], { type: mimeType }), fileName);
  } catch {
    throw failure(TransferErrorCode.FILE_NOT_FOUND, path, url);
  }
  const reply = await request(path, url, { method: 'POST', body: form, headers });
  return { responseCode: reply.status, response: await reply.text(), bytesSent: size };
}

/** Fetches an address into a file of the application's data directory. Rejects with a `TransferFailure`. */
export async function download(
  url: string,
  path: string,
  headers?: Record<string, string>,
): Promise<FileEntry> {
  const reply = await request(url, path, { headers });
  const data = await reply.blob();
  try {
    const root: DirectoryEntry = await resolveRoot('data');
    const file = await root.getFile(path, { create: true });
    await file.replace(data);
    return file;
  } catch (error) {
    if (error instanceof FileError) throw failure(TransferErrorCode.FILE_NOT_FOUND, url, path);
    throw error;
  }
}

/** The address is the target of an upload and the source of a download. */
async function request(source: string, target: string, init: RequestInit): Promise<Response> {
  const url = init.method === 'POST' ? target : source;
  let reply: Response;
  try {
    reply = await fetch(url, { ...init, credentials: 'omit' });
  } catch {
    throw failure(
      URL.canParse(url) ? TransferErrorCode.CONNECTION : TransferErrorCode.INVALID_URL,
      source,
      target,
    );
  }
  if (!reply.ok) throw failure(TransferErrorCode.CONNECTION, source, target, reply.status);
  return reply;
}
