/** What an open place takes, by its sign in a mask. All else stands in the text as it is. */
const SIGNS: Record<string, RegExp> = { '#': /\d/, '@': /\p{L}/u, '*': /[\p{L}\d]/u };

/** Shown where a character is still to come. */
const BLANK = '_';

/** A text with open places that are filled one after the other: "+49 (###) ### ## ##". */
export class InputMask {
  private readonly m_places: readonly (string | RegExp)[];
  /** Where in the text the open places are. */
  private readonly m_open: readonly number[];

  constructor(mask: string) {
    this.m_places = [...mask].map((sign) => SIGNS[sign] ?? sign);
    this.m_open = this.m_places.flatMap((place, index) => (place instanceof RegExp ? index : []));
  }

  isComplete(filled: string): boolean {
    return filled.length === this.m_open.length;
  }

  /** The whole text, with what is filled in. */
  format(filled: string): string {
    const rest = [...filled];
    return this.m_places.map((place) => (place instanceof RegExp ? (rest.shift() ?? BLANK) : place)).join('');
  }

  /** Where the caret stands after so many characters. */
  getCaret(count: number): number {
    return this.m_open[count] ?? this.m_places.length;
  }

  /** Fills in a text that comes with or without the fixed characters. */
  add(before: string, text: string): string {
    const plain = this.fill(before, text);
    if (plain.length === before.length + text.length) return plain;
    let filled = before;
    let at = before ? this.m_open[before.length - 1]! + 1 : 0;
    for (const char of text) {
      let next = at;
      while (typeof this.m_places[next] === 'string' && this.m_places[next] !== char) next++;
      const place = this.m_places[next];
      if (place instanceof RegExp) {
        if (!place.test(char)) continue;
        filled += char;
      }
      at = next + 1;
    }
    return filled;
  }

  /**
   * Follows a change that the user has made in the text; the caret stands behind it. Answers what is filled
   * in up to the caret, and after it.
   */
  edit(filled: string, text: string, caret: number, isForward = false): [before: string, after: string] {
    const shown = this.format(filled);
    const end = shown.length - (text.length - caret);
    let start = 0;
    while (start < Math.min(caret, end) && text[start] === shown[start]) start++;
    const before = filled.slice(0, this.countOpen(start));
    const after = filled.slice(this.countOpen(end));
    const typed = text.slice(start, caret);
    // Whoever deletes a fixed character means the one before it, or behind it with the key for that.
    const isNothingChanged = !typed && before + after === filled;
    if (isNothingChanged && isForward)
      return [before, this.fill(before, after.slice(1)).slice(before.length)];
    const changed = isNothingChanged ? before.slice(0, -1) : this.add(before, typed);
    return [changed, this.fill(changed, after).slice(changed.length)];
  }

  /** Leaves out what its place does not take. */
  private fill(before: string, text: string): string {
    let filled = before;
    for (const char of text) {
      const place = this.m_places[this.m_open[filled.length] ?? -1];
      if (place instanceof RegExp && place.test(char)) filled += char;
    }
    return filled;
  }

  private countOpen(end: number): number {
    return this.m_open.filter((index) => index < end).length;
  }
}
