import $ from 'jquery';
import { Classes } from '#core/system/Classes';
import { prefersLessMotion } from '#platform/screen';

export interface CarouselOptions {
  /** Gets a button for each page. */
  pagesBar?: HTMLElement;
}

/**
 * Pages side by side, of which the middle one is active: the children of the frame's first element. The browser
 * itself moves them, under a finger, a wheel or the arrow keys.
 */
export class Carousel {
  static {
    Classes.createClass(Carousel, 'core.ui.common.Carousel');
  }

  private readonly m_track: HTMLElement;
  private readonly m_pagesBar?: HTMLElement;

  constructor(frame: HTMLElement, { pagesBar }: CarouselOptions = {}) {
    this.m_track = frame.firstElementChild as HTMLElement;
    this.m_pagesBar = pagesBar;
    this.m_track.classList.add('halvern-Carousel');
    this.m_track.addEventListener('scroll', this.m_onScroll);
    this.reload();
  }

  private readonly m_onScroll = (): void => this.showActive();

  /** The place of the active page; -1 without pages. */
  getActive(): number {
    const { left, width } = this.m_track.getBoundingClientRect();
    const distances = Array.from(this.m_track.children, (page) => {
      const place = page.getBoundingClientRect();
      return Math.abs(place.left + place.width / 2 - left - width / 2);
    });
    return distances.indexOf(Math.min(...distances));
  }

  activate(index: number): void {
    const behavior = prefersLessMotion() ? 'instant' : 'smooth';
    this.m_track.children[index]?.scrollIntoView({ behavior, inline: 'center', block: 'nearest' });
  }

  /** After pages have come or gone, or got another size. */
  reload(): void {
    const count = this.m_track.childElementCount;
    const buttons = Array.from({ length: count }, (_, index) =>
      $('<button type="button">')
        .attr('aria-label', `${index + 1} / ${count}`)
        .on('click', () => this.activate(index)),
    );
    $(this.m_pagesBar ?? [])
      .empty()
      .append(buttons.map(([button]) => button!))
      .prop('hidden', count < 2);
    this.m_track.tabIndex = count > 1 ? 0 : -1;
    this.showActive();
  }

  destroy(): void {
    this.m_track.removeEventListener('scroll', this.m_onScroll);
    this.m_track.classList.remove('halvern-Carousel');
    this.m_pagesBar?.replaceChildren();
  }

  private showActive(): void {
    const active = this.getActive();
    Array.from(this.m_pagesBar?.children ?? []).forEach((button, index) => {
      if (index === active) button.setAttribute('aria-current', 'true');
      else button.removeAttribute('aria-current');
    });
  }
}
