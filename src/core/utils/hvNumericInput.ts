import $ from 'jquery';

declare global {
  interface JQuery {
    hvNumericInput(): this;
  }
}

const MARKER = 'hvNumericInput';

const toDigits = (text: string): string => text.replace(/\D/g, '');

/** Lets a text field keep digits only, however they come: typed, pasted or from a keyboard without key presses. */
export function hvNumericInput(this: JQuery): JQuery {
  this.each((_, element) => {
    const field = $(element);
    if (field.data(MARKER)) return;
    field.data(MARKER, true).on('input', () => keepDigits(element as HTMLInputElement));
  });
  return this;
}

/** The caret stays between the digits where it was. */
function keepDigits(input: HTMLInputElement): void {
  const digits = toDigits(input.value);
  if (digits === input.value) return;
  const caret = toDigits(input.value.slice(0, input.selectionStart!)).length;
  input.value = digits;
  input.setSelectionRange(caret, caret);
}

Object.assign($.fn, { hvNumericInput });
