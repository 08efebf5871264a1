import { holdsMarkup } from '#core/resources/templates';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from './BaseUIControl';
import { readText } from './readText';

/** Gives a control a text: the one of a key, of a text expression, or as its declaration has it. */
// biome-ignore lint/suspicious/noExplicitAny: the language asks for it in a class that extends any other
export function WithText<B extends new (...args: any[]) => BaseUIControl>(Base: B) {
  class TextControl extends Base {
    static {
      Classes.createClass(TextControl);
    }

    protected m_textExpr?: string;
    protected m_textId?: string;
    protected m_text?: string;
    protected override m_notifyVisibleChangedChildren = false;

    override onCreated(): void {
      super.onCreated();
      if (this.m_text !== undefined) this.setText(this.m_text);
      this.updateControl();
    }

    getText(): string {
      return this.m_text ?? '';
    }

    /** Shows a text as it stands, whoever wrote it. A control without a place for it is named by it. */
    setText(text: string): void {
      this.m_text = text;
      const elements = this.getTextElements();
      if (!elements.length) this.m_$dom.attr('aria-label', text);
      for (const element of elements) {
        if (element instanceof HTMLInputElement) element.value = text;
        else element.textContent = text;
      }
    }

    /** Shows markup, which may come from the system's own string tables and from nowhere else. */
    setMarkup(markup: string): void {
      this.m_text = markup;
      for (const element of this.getTextElements()) element.innerHTML = markup;
    }

    /** The texts of a key or an expression follow the language. */
    override updateControl(): void {
      super.updateControl();
      const [id, expr] = [this.m_textId, this.m_textExpr];
      const text = readText({ id, expr });
      if (text === undefined) return;
      if (id && holdsMarkup(id)) this.setMarkup(text);
      else this.setText(text);
    }

    /** Where the text stands. */
    protected getTextElements(): HTMLElement[] {
      return this.m_$dom.get();
    }
  }
  return TextControl;
}
