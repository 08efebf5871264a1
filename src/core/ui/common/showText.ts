/** Writes a text into an element. One without a text is not shown. */
export const showText = ($element: JQuery, text: string | number = ''): JQuery =>
  $element.text(text).prop('hidden', text === '');
