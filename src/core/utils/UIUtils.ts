import { Classes } from '#core/system/Classes';

interface Position {
  x: number;
  y: number;
}

/** What is asked of a control to learn whether it can be seen. */
interface Visible {
  getVisible(): boolean;
  getParent(): Visible | null | undefined;
}

const getRect = (element: Element | JQuery): DOMRect =>
  (element instanceof Element ? element : element[0]).getBoundingClientRect();

/** Where elements and controls are on the page, and whether they can be seen. */
export class UIUtils {
  static {
    Classes.createClass(UIUtils, 'core.utils.UIUtils');
  }

  /** From the visible page to the element. */
  static uiGlobalToLocal(pos: Position, element: Element | JQuery): void {
    const { left, top } = getRect(element);
    pos.x -= left;
    pos.y -= top;
  }

  /** From the element to the whole page, the part scrolled away included. */
  static uiLocalToGlobal(pos: Position, element: Element | JQuery): void {
    const { left, top } = getRect(element);
    const { scrollLeft, scrollTop } = document.documentElement;
    pos.x += left + scrollLeft;
    pos.y += top + scrollTop;
  }

  /** Whether two elements overlap or touch. */
  static uiIsIntersects(element1: Element | JQuery, element2: Element | JQuery): boolean {
    const [a, b] = [getRect(element1), getRect(element2)];
    return a.left <= b.right && b.left <= a.right && a.top <= b.bottom && b.top <= a.bottom;
  }

  /** Whether every control above this one is visible and, with `self`, this one too. */
  static isAllParentVisible(control: Visible, self = false): boolean {
    for (let one = self ? control : control.getParent(); one; one = one.getParent()) {
      if (!one.getVisible()) return false;
    }
    return true;
  }
}
