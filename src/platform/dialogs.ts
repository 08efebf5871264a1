import './dialogs.css';

export interface Question {
  message: string;
  title: string;
  /** Of the buttons, the accepting one first. */
  labels: readonly string[];
  /** Gets the pressed button's place from 1 on, or 0 when the user turned away. */
  onAnswer: (index: number) => void;
}

const waiting: Question[] = [];
let open: HTMLDialogElement | undefined;

const isUnread = (box: Element): boolean =>
  box.getAnimations().some(({ playState }) => playState === 'running');

/** A key that is held down since before, or comes before anybody can have read a box, was meant for what is behind it. */
export function refuseEarlyKey(event: KeyboardEvent, box: Element): void {
  const isEarly = event.repeat || isUnread(box);
  if (isEarly && ['Enter', ' ', 'Escape'].includes(event.key)) event.preventDefault();
}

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
    // The second half of a double tap was meant for what stood here before.
    button.onclick = ({ detail }) => {
      if (detail < 2) dialog.close(String(index + 1));
    };
    buttons.append(button);
  });
  dialog.onkeydown = (event) => refuseEarlyKey(event, dialog);
  dialog.onclose = () => {
    if (open !== dialog) return;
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

/** Asks the user something in plain text, after the questions that stand before it. */
export function ask(question: Question): void {
  waiting.push(question);
  showNext();
}

export function confirm(
  message: string,
  title: string,
  labels: readonly string[],
  onAnswer: (index: number) => void,
): void {
  ask({ message, title, labels, onAnswer });
}

/** Tells the user something; `onClosed` runs when he has read it. */
export function alert(message: string, title: string, label: string, onClosed: () => void): void {
  confirm(message, title, [label], onClosed);
}

/** The user turns away from what is open, if he can have read it. */
export function turnAway(): void {
  if (open && !isUnread(open)) open.close();
}

/** Takes the open question and those behind it away, unanswered: all of them, or those that are meant. */
export function takeAway(isMeant: (question: Question) => boolean = () => true): Question[] {
  const taken = waiting.filter(isMeant);
  if (taken.includes(waiting[0])) {
    open?.remove();
    open = undefined;
  }
  waiting.splice(0, waiting.length, ...waiting.filter((question) => !taken.includes(question)));
  showNext();
  return taken;
}
