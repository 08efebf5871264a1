import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { BaseInteractive } from './BaseInteractive';
import type { Button } from './Button';
import { controlOf } from './iui';
import { dynamic, setOptions, states } from './optionSets';

/**
 * Fills a row's element from its item; `isFirst` when the element is fresh from the template and not yet on
 * the page.
 */
export type RowRenderer<T = unknown> = (item: T, $row: JQuery, isFirst: boolean) => void;

const classes = {
  first: 'halvern-ListRow-First',
  last: 'halvern-ListRow-Last',
  notSelectable: 'halvern-ListRow-NotSelectable',
  pressed: 'halvern-ListRow-Selected',
  selected: 'halvern-ListRow-Selected',
  disabled: 'halvern-ListRow-Disabled',
};

const look = (own: Partial<typeof classes> = {}) => states({ ...classes, ...own });

/** The same look while the row is pressed and when it is selected. */
const chosen = (css: string) => ({ pressed: css, selected: css });

const chosenEvent = chosen('halvern-ListRow-Event-Selected');

/** What a row is about, of which it may have several. */
const NAMES = '#name, .halvern-ListRow-Note, .halvern-ListRow-Name';

/** Other rows have the same buttons, so each is also called after what its own row is about. */
export function nameButtons(row: Element): void {
  const names = Array.from(row.querySelectorAll<HTMLElement>(NAMES));
  const name = names.find(({ hidden }) => !hidden);
  // The state that stands beside a name is no part of it.
  const about = (name?.querySelector('.halvern-Chip')?.previousElementSibling ?? name)?.textContent ?? '';
  for (const button of row.querySelectorAll('button')) {
    const text = (controlOf(button) as Button | undefined)?.getText();
    if (text) button.setAttribute('aria-label', `${text} ${about}`.trim());
  }
}

/** The row stays selected. */
const staying = { autoUnselectTimeout: 0, clickCoolDown: 100 };

/**
 * One row of a list. A tap selects it, which it tells by "selected" on its element; some rows then stay
 * selected, others are free again after a moment, like push buttons.
 */
export class ListRow<T = unknown> extends BaseInteractive {
  static {
    Classes.createClass(ListRow, 'core.ui.common.ListRow');
    setOptions(ListRow, {
      default: { states: look() },
      withArrow: { clickCoolDown: 100, states: look() },
      selectable: { ...staying, states: look({ selected: 'halvern-ListRow-Selected-Selectable' }) },
      withCheckBox: {
        ...staying,
        states: look({
          pressed: 'halvern-ListRow-Pressed',
          selected: 'halvern-ListRow-WithCheckBox-Selected',
        }),
      },
      mainMenu: {
        css: 'halvern-ListRow-MainMenu',
        states: look(chosen('halvern-ListRow-MainMenu-Selected')),
      },
      listEvent: { states: look(chosenEvent) },
      trackerShortStatus: {
        states: look({ first: 'halvern-ListRow-TrackerShortStatus-First', ...chosenEvent }),
      },
      logs: {
        states: dynamic(
          states({
            ...classes,
            ...chosenEvent,
            error: 'halvern-ListRow-Log-Error',
            warn: 'halvern-ListRow-Log-Warn',
            info: 'halvern-ListRow-Log-Info',
            trace: 'halvern-ListRow-Log-Trace',
          }),
          ['error', 'warn', 'info', 'trace'],
        ),
      },
    });
  }

  protected m_first = false;
  protected m_last = false;
  protected m_selected = false;
  protected m_pressed = false;
  protected m_notSelectable = false;
  protected m_unselectable = false;
  protected m_autoUnselectTimeout = 300;
  protected override m_clickTimeout = 100;
  protected m_data?: T;
  protected m_isFirstRender = true;
  /** The row takes no taps at all. */
  protected m_ignoreEvents = false;
  protected override m_disableEvents = true;
  protected override m_notifyVisibleChangedChildren = false;

  private m_isTapped = false;
  private m_role?: string;
  private m_unselectTimer?: Timer;

  override onCreated(): void {
    super.onCreated();
    if (!this.m_ignoreEvents) {
      this.on('vmousedown', () => this.onVMouseDown());
      this.on('vclick', () => this.onVClick());
    }
    if (this.m_notSelectable) this.tellRole();
  }

  override remove(): void {
    cancel(this.m_unselectTimer);
    super.remove();
  }

  getFirst(): boolean {
    return this.m_first;
  }

  setFirst(first: boolean): void {
    if (first === this.m_first) return;
    this.m_first = first;
    this.updateState();
  }

  getLast(): boolean {
    return this.m_last;
  }

  setLast(last: boolean): void {
    if (last === this.m_last) return;
    this.m_last = last;
    this.updateState();
  }

  getNotSelectable(): boolean {
    return this.m_notSelectable;
  }

  setNotSelectable(notSelectable: boolean): void {
    this.m_notSelectable = notSelectable;
    this.updateState();
    this.tellRole();
  }

  getUnSelectable(): boolean {
    return this.m_unselectable;
  }

  /** A tap on the selected row clears its selection. */
  setUnSelectable(unselectable: boolean): void {
    this.m_unselectable = unselectable;
  }

  getPressed(): boolean {
    return this.m_pressed;
  }

  setPressed(pressed: boolean): void {
    if (pressed === this.m_pressed) return;
    this.m_pressed = pressed;
    this.updateState();
  }

  getSelected(): boolean {
    return this.m_selected;
  }

  setSelected(selected: boolean): void {
    if (selected === this.m_selected) return;
    this.m_selected = selected;
    this.updateState();
  }

  getData(): T | undefined {
    return this.m_data;
  }

  setData(data: T | undefined): void {
    this.m_data = data;
  }

  /** The milliseconds after which a tapped row is no longer selected; 0 for a row that stays so. */
  getAutoUnSelectTime(): number {
    return this.m_autoUnselectTimeout;
  }

  render(renderer: RowRenderer<T>): void {
    renderer(this.m_data as T, this.m_$dom, this.m_isFirstRender);
    this.m_isFirstRender = false;
    nameButtons(this.m_$dom[0]);
  }

  onVMouseDown(): void {
    if (this.m_notSelectable || this.m_pressed || (this.m_selected && !this.m_unselectable)) return;
    this.setPressed(true);
    this.followPress((isOnRow) => {
      this.setPressed(false);
      if (!isOnRow) return;
      this.m_isTapped = true;
      this.setSelected(!this.m_selected || !this.m_unselectable);
    });
  }

  /** Only a click that ends a tap on the row tells of a selection. */
  onVClick(): void {
    if (!this.m_isTapped) return;
    this.m_isTapped = false;
    this.trigger('selected', [this.m_selected]);
    if (this.m_selected) this.unselectLater();
  }

  /** Frees a row that does not stay selected. */
  unselectLater(): void {
    if (!this.m_autoUnselectTimeout) return;
    this.m_unselectTimer = after(this.m_autoUnselectTimeout, () => this.unselectByTimeout());
  }

  unselectByTimeout(): void {
    this.setSelected(false);
    this.trigger('selected', [false, 'timeout']);
  }

  /** A row that can't be chosen is no button, neither for the keyboard nor for a screen reader. */
  private tellRole(): void {
    this.m_role ??= this.m_$dom.attr('role') ?? 'button';
    const isActive = !this.m_notSelectable;
    this.m_$dom.attr({ role: isActive ? this.m_role : null, tabindex: isActive ? 0 : null });
  }
}

export type IListRow<T = unknown> = ListRow<T>;
