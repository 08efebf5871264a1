/** What a choice fails with that its user has called off. */
export const CANCELLED = 'cancelled';

/** Lets the phone's user choose one of his files. The options are attributes of the browser's own field for it. */
export function chooseFile(options: { accept: string; capture?: string }): Promise<File> {
  const input = document.createElement('input');
  Object.assign(input, { type: 'file', hidden: true, ...options });
  return new Promise<File>((resolve, reject) => {
    input.onchange = () => resolve(input.files![0]);
    input.oncancel = () => reject(new Error(CANCELLED));
    // Some browsers forget one that stands nowhere.
    document.body.append(input);
    input.click();
  }).finally(() => input.remove());
}
