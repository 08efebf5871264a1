import { Deferred, type Outcome } from '#core/base/Deferred';
import type { FileEntry } from '#platform/files';
import {
  download,
  type TransferFailure,
  type UploadOptions,
  type UploadResult,
  upload,
} from '#platform/fileTransfer';

type Transfer<Result> = Outcome<[{ errorcode: 0 } & Result], [{ errorcode: number } & TransferFailure]>;

/** Sends files of the phone to a server and fetches others. */
export const hvFileTransfer = {
  /** Posts the file as the field "file" of a form, as plain text; options may say otherwise. */
  upload: (fileURI: string, serverURL: string, options?: UploadOptions): Transfer<UploadResult> =>
    toTransfer(upload(fileURI, serverURL, options)),

  download: (
    fileURI: string,
    serverURL: string,
    options?: Pick<UploadOptions, 'headers'>,
  ): Transfer<{ fileEntry: FileEntry }> =>
    toTransfer(download(serverURL, fileURI, options?.headers).then((fileEntry) => ({ fileEntry }))),
};

function toTransfer<Result extends object>(transfer: Promise<Result>): Transfer<Result> {
  const outcome = new Deferred<[{ errorcode: 0 } & Result], [{ errorcode: number } & TransferFailure]>();
  transfer.then(
    (result) => void outcome.resolve({ errorcode: 0, ...result }),
    (failure: TransferFailure) => void outcome.reject({ errorcode: failure.code, ...failure }),
  );
  return outcome.promise();
}
