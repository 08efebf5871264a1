import { Classes } from '#core/system/Classes';
import { fromCorner } from './fromCorner';
import type { IImageDesc, ImageFields } from './IImageDesc';

/** An address can come from a server: it must not end the text it stands in. */
const quote = (url: string): string =>
  `'${url.replace(/['\\\n\r\f]/g, (character) => `\\${character.charCodeAt(0).toString(16)} `)}'`;

/** One picture, as a style for an element or as the markup of one. */
export class ImageDesc implements IImageDesc {
  static {
    Classes.createClass(ImageDesc, 'core.resources.ImageDesc');
  }

  w?: number;
  h?: number;
  anchor?: ImageFields['anchor'];
  offset?: ImageFields['offset'];
  url?: string;
  sw?: number;
  sh?: number;
  style?: string;
  popupInfo?: boolean;
  stringId?: string;

  private m_cacheEnabled = true;
  private readonly m_built = new Map<string, string>();

  constructor(fields: ImageFields) {
    Object.assign(this, fields);
  }

  getCacheEnabled(): boolean {
    return this.m_cacheEnabled;
  }

  setCacheEnabled(enable: boolean): void {
    this.m_cacheEnabled = enable;
  }

  getDiv(): string {
    return this.getMarkup('div');
  }

  getSpan(): string {
    return this.getMarkup('span');
  }

  getStyle(): string {
    return this.build('style', () => {
      const { url, offset, w, h } = this;
      let text = '';
      if (url) text += `background-image: url(${quote(url)});`;
      if (offset) {
        const { x, y } = fromCorner(offset);
        text += `background-position-x: ${-x}px; background-position-y: ${-y}px;`;
      }
      if (w) text += `width: ${w}px;`;
      if (h) text += `height: ${h}px;`;
      return text;
    });
  }

  private getMarkup(tag: string): string {
    return this.build(tag, () => {
      const element = document.createElement(tag);
      element.setAttribute('style', this.getStyle());
      return element.outerHTML;
    });
  }

  private build(name: string, make: () => string): string {
    const known = this.m_cacheEnabled ? this.m_built.get(name) : undefined;
    if (known !== undefined) return known;
    const text = make();
    this.m_built.set(name, text);
    return text;
  }
}
