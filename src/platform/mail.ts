import { openOutside } from './outside';

interface Mail {
  recipients: readonly string[];
  subject: string;
  body: string;
}

/** Phones cut off longer links, or refuse them. */
const MAX_LINK_LENGTH = 2000;

function toLink({ recipients, subject, body }: Mail): string {
  const fields = Object.entries({ subject, body }).map(
    ([name, text]) => `${name}=${encodeURIComponent(text)}`,
  );
  return `mailto:${recipients.map(encodeURIComponent).join()}?${fields.join('&')}`;
}

/**
 * Opens a new mail for the phone's user to send. A text too long for that he shares as a file, or keeps it where
 * the browser can't share files. Fails where there is no way at all.
 */
export async function composeMail(mail: Mail): Promise<void> {
  const link = toLink(mail);
  if (link.length <= MAX_LINK_LENGTH) {
    openOutside(link);
    return;
  }
  const file = new File([mail.body], `${mail.subject}.txt`, { type: 'text/plain' });
  const shared = { files: [file], title: mail.subject, text: mail.recipients.join(', ') };
  if (navigator.canShare?.(shared)) await share(shared);
  else {
    save(file);
    openOutside(toLink({ ...mail, body: file.name }));
  }
}

/** Who closes the window of the phone has changed his mind. */
async function share(data: ShareData): Promise<void> {
  try {
    await navigator.share(data);
  } catch (error) {
    if ((error as DOMException).name !== 'AbortError') throw error;
  }
}

function save(file: File): void {
  const url = URL.createObjectURL(file);
  Object.assign(document.createElement('a'), { href: url, download: file.name }).click();
  URL.revokeObjectURL(url);
}
