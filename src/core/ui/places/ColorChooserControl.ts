import $ from 'jquery';
import { fill } from '#core/resources/templates';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';

/** Lets the user choose one colour of a palette. It tells of "colorSelected" with the colour. */
export class ColorChooserControl extends BaseUIControl {
  static {
    Classes.createClass(ColorChooserControl, 'core.ui.ColorChooserControl');
  }

  private m_palette: readonly string[] = [];
  private m_color?: string;
  private m_list!: List<string>;

  override onCreated(): void {
    super.onCreated();
    this.m_list = this.getParentPage()!.ui<List<string>>('colorList')!;
    this.m_list.setRenderer((color, $row) => {
      $row.attr('aria-label', fill('COLOR_NAME', { number: this.m_palette.indexOf(color) + 1 }));
      $row.find('#color').css('background', color);
    });
    // The list lets a moment go by before a choice has its effect; by then the zone may be saved.
    this.m_list.on('selected', ({ target }, isSelected: boolean) => {
      if (isSelected) this.choose($(target).iui<ListRow<string>>()!.getData()!);
    });
    this.updateSwatch();
  }

  setPalette(colors: readonly string[]): void {
    this.m_palette = colors;
    this.m_list.setDataProvider(colors);
  }

  getColor(): string | undefined {
    return this.m_color;
  }

  setColor(color: string | undefined, trigger = false): void {
    if (trigger && color) this.choose(color);
    this.m_color = color;
    this.callLater(this.updateSwatch);
  }

  private choose(color: string): void {
    this.m_color = color;
    this.callLater(this.updateSwatch);
    this.trigger('colorSelected', [color]);
  }

  /** A colour that is not in the palette is seen here only. */
  private updateSwatch(): void {
    const swatch = this.ui('selectedColor')!;
    swatch.setVisible(Boolean(this.m_color));
    swatch.get$Dom().css('background', this.m_color ?? '');
    this.m_list.setSelectedItem(this.m_color);
  }
}

export type IColorChooserControl = ColorChooserControl;
