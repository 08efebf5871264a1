import $ from 'jquery';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import { setOptions } from './optionSets';

/** Lines of the spinner, their length and width, and the radius of the room inside them in pixels. */
const PRESETS: Record<string, readonly [lines: number, length: number, width: number, radius: number]> = {
  tiny: [8, 3, 2, 3],
  small: [8, 4, 3, 5],
  large: [10, 8, 4, 8],
};

/** Turns while the user has to wait. */
export class Spinner extends BaseUIControl {
  static {
    Classes.createClass(Spinner, 'core.ui.common.Spinner');
    setOptions(Spinner, {
      tiny: { css: 'halvern-SpinnerTiny', color: 'currentColor', options: 'tiny' },
      tinyBlack: { css: 'halvern-SpinnerTiny', color: 'var(--ink)', options: 'tiny' },
    });
  }

  protected override m_visible = false;
  protected m_color = '#6d6d72';
  /** The name of a preset. */
  protected m_options = 'large';
  private m_$words?: JQuery;

  override setVisible(visible: boolean, first = false): void {
    if (visible && !this.m_$dom[0].firstElementChild) this.draw();
    super.setVisible(visible, first);
    // A screen reader tells what is written while it listens, so the words come after the spinner.
    this.m_$words?.text(visible ? Strings.get('LOADING') : '');
  }

  /** The style sheet turns the lines as long as they can be seen. */
  private draw(): void {
    const [lines, length, width, radius] = PRESETS[this.m_options] ?? PRESETS.large;
    const sizes = `--lines:${lines}; --length:${length}px; --width:${width}px; --radius:${radius}px`;
    const $lines = $('<div>', { class: 'halvern-Spinner-Lines', style: `${sizes}; color:${this.m_color}` });
    for (let line = 0; line < lines; line++) $lines.append($('<i>', { style: `--line:${line}` }));
    this.m_$words = $('<span>', { class: 'halvern-Unseen', role: 'status' });
    this.m_$dom.append($lines, this.m_$words);
  }
}

export type ISpinner = Spinner;
