import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';

const NO_CONTENT = 1;

/** The one part of an upload: all else about it stands in the address. */
const FILE =
  /^--(\S+)\r\nContent-Disposition: form-data; name="file"; filename="[^"]+"\r\nContent-Type: (\S+)\r\n\r\n(.*)\r\n--\1--\r\n$/s;

export const pages: Pages = {
  'POST data/v1_5/tavro_cc/upload': (context) => {
    checkFile(context);
    return {};
  },
};

/** Whether the request brings a file, of that type if one is named. */
export function checkFile({ asked }: Context, wanted?: string): void {
  const [, , type, content] = FILE.exec(asked.body) ?? reject('no upload of a file');
  if (wanted && type !== wanted) reject(`a file that is no ${wanted}`);
  if (!content) throw new Refusal(NO_CONTENT, 'The file is empty.');
}
