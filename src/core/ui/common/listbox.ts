/**
 * The keyboard in a list of options: Tab enters it at the selected one and leaves it, the arrow keys lead
 * from option to option.
 */

const OPTION = '[role=option]';

const WAYS: Record<string, (option: Element) => Element | null | undefined> = {
  ArrowDown: (option) => option.nextElementSibling,
  ArrowUp: (option) => option.previousElementSibling,
  Home: (option) => option.parentElement?.firstElementChild,
  End: (option) => option.parentElement?.lastElementChild,
};

function onFocusIn({ target, relatedTarget }: FocusEvent): void {
  const option = target as HTMLElement;
  const list = option.matches(OPTION) && option.parentElement;
  if (!list) return;
  const selected = list.querySelector<HTMLElement>(`${OPTION}[aria-selected=true]`);
  const isEntered = !list.contains(relatedTarget as Node | null) && option.matches(':focus-visible');
  if (isEntered && selected && selected !== option) {
    selected.focus();
    return;
  }
  for (const other of Array.from(list.children) as HTMLElement[]) other.tabIndex = other === option ? 0 : -1;
}

function onKeyDown(event: KeyboardEvent): void {
  const option = event.target as Element;
  const way = WAYS[event.key];
  if (!way || !option.matches(OPTION)) return;
  event.preventDefault();
  (way(option) as HTMLElement | null)?.focus();
}

document.addEventListener('focusin', onFocusIn);
document.addEventListener('keydown', onKeyDown);
