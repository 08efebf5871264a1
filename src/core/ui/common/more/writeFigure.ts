/**
 * Writes a figure beside its name, which stands only with one. A style can't hide the name by `:has(:empty)`: Safari
 * misses when what was empty is filled.
 */
export const writeFigure = ($figure: JQuery, text: string | number = ''): void =>
  void $figure
    .text(text)
    .parent()
    .toggle(text !== '');
