import { afterEach, expect, test, vi } from 'vitest';
import { composeMail } from './mail';

const open = vi.spyOn(window, 'open').mockReturnValue(null);
const share = vi.fn<(data: ShareData) => Promise<void>>(async () => undefined);
Object.defineProperties(navigator, {
  canShare: { value: () => true, configurable: true },
  share: { value: share, configurable: true },
});
afterEach(() => vi.clearAllMocks());

const recipients = ['service@fleet.example'];

test('a short text opens as a new mail', async () => {
  await composeMail({ recipients, subject: 'r7 logs', body: 'a & b\nc' });
  expect(String(open.mock.lastCall![0])).toBe(
    'mailto:service%40fleet.example?subject=r7%20logs&body=a%20%26%20b%0Ac',
  );
  expect(share).not.toHaveBeenCalled();
});

test('a long one is shared as a file, unless its user thinks better of it', async () => {
  const body = 'line\n'.repeat(1000);
  await composeMail({ recipients, subject: 'r7 logs', body });
  const [file] = share.mock.lastCall![0].files!;
  expect([file.name, await file.text()]).toEqual(['r7 logs.txt', body]);
  share.mockRejectedValueOnce(new DOMException('', 'AbortError'));
  await composeMail({ recipients, subject: 'r7 logs', body });
  share.mockRejectedValueOnce(new DOMException('', 'DataError'));
  await expect(composeMail({ recipients, subject: 'r7 logs', body })).rejects.toThrow();
  expect(open).not.toHaveBeenCalled();
});
