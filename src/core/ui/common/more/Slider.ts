import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { Carousel, type CarouselOptions } from './Carousel';

/** A carousel of the pages in its first element; its element "pages" leads to each of them. */
export class Slider extends BaseUIControl {
  static {
    Classes.createClass(Slider, 'core.ui.common.Slider');
  }

  protected m_options?: CarouselOptions;
  private m_carousel?: Carousel;

  override onCreated(): void {
    super.onCreated();
    this.m_carousel = new Carousel(this.m_$dom[0]!, { ...this.m_options, pagesBar: this.jq('pages')[0] });
    this.on('resize', () => this.refresh());
  }

  override remove(): void {
    super.remove();
    this.m_carousel?.destroy();
    this.m_carousel = undefined;
  }

  /** Its pages have changed. */
  refresh(): void {
    this.callLater(this.reload);
  }

  private reload(): void {
    this.m_carousel?.reload();
  }
}

export type ISlider = Slider;
