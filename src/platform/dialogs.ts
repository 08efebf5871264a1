import './dialogs.css';

interface Question {
  message: string;
  title: string;
  labels: readonly string[];
  onAnswer: (index: number) => void;
}

const waiting: Question[] = [];
let open: HTMLDialogElement | undefined;

const make = <K extends keyof HTMLElementTagNameMap>(tag: K, text = ''): HTMLElementTagNameMap[K] =>
  Object.assign(document.createElement(tag), { textContent: text });

function showNext(): void {
  const question = waiting[0];
  if (open || !question) return;
  const dialog = make('dialog');
  open = dialog;
  dialog.className = 'dialog';
  dialog.setAttribute('role', 'alertdialog');
  const [title, message, buttons] = [make('h2', question.title), make('p', question.message), make('div')];
  title.id = 'dialogTitle';
  message.id = 'dialogMessage';
  title.hidden = !question.title;
  dialog.setAttribute('aria-labelledby', title.hidden ? message.id : title.id);
  dialog.setAttribute('aria-describedby', message.id);
  question.labels.forEach((label, index) => {
    const button = make('button', label);
    button.type = 'button';
    button.onclick = () => dialog.close(String(index + 1));
    buttons.append(button);
  });
  dialog.onclose = () => {
    dialog.remove();
    waiting.shift();
    open = undefined;
    try {
      question.onAnswer(Number(dialog.returnValue));
    } finally {
      showNext();
    }
  };
  dialog.append(title, message, buttons);
  document.body.append(dialog);
  dialog.showModal();
}

/**
 * Asks the user something in plain text, after the questions that stand before it. The accepting button
 * comes first. Answers with the pressed button's place from 1 on, or 0 when the user turned away.
 */
export function confirm(
  message: string,
  title: string,
  labels: readonly string[],
  onAnswer: (index: number) => void,
): void {
  waiting.push({ message, title, labels, onAnswer });
  showNext();
}

/** Tells the user something; `onClosed` runs when he has read it. */
export function alert(message: string, title: string, label: string, onClosed: () => void): void {
  confirm(message, title, [label], onClosed);
}

/** Turns away, in the user's place, from the open question and from all that wait behind it. */
export function dismissAll(): void {
  for (const { onAnswer } of waiting.splice(1)) onAnswer(0);
  open?.close();
}
