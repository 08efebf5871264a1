import $ from 'jquery';

declare global {
  interface JQuery {
    hvNumericInput(): this;
  }
}

const MARKER = 'hvNumericInput';

/** Lets a text field keep digits only, however they come: typed, pasted or from a keyboard without key presses. */
export function hvNumericInput(this: JQuery): JQuery {
  this.each((_, element) => {
    const field = $(element);
    if (field.data(MARKER)) return;
    field.data(MARKER, true).on('input', () => {
      const text = String(field.val());
      const digits = text.replace(/\D/g, '');
      if (digits !== text) field.val(digits);
    });
  });
  return this;
}

Object.assign($.fn, { hvNumericInput });
