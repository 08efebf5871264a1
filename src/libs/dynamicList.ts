import $ from 'jquery';

export interface DynamicListOptions<T> {
  data?: readonly T[] | null;
  /** The item's property, or method without arguments, that gives a row's text. */
  textPropertyName?: keyof T;
  /** Gives the text where no property is named. */
  textPropertyFunc?: (item: T) => unknown;
  valuePropertyName?: keyof T;
  valuePropertyFunc?: (item: T) => unknown;
  /** Gets each new row before its texts are filled in. */
  itemRenderFunc?: (row: HTMLElement, item: T) => void;
  onSelected?: (item: T) => void;
}

declare global {
  interface JQuery {
    /**
     * Makes each element a list. Its first three children are the patterns of the first row, those between and
     * the last one.
     */
    dynamicList<T>(options?: DynamicListOptions<T>): this;
    /** Follows rows whose height has changed. */
    dynamicList(method: 'invalidateSize'): this;
    dynamicList<T, K extends keyof DynamicListOptions<T>>(
      method: 'option',
      name: K,
    ): DynamicListOptions<T>[K];
    dynamicList<T, K extends keyof DynamicListOptions<T>>(
      method: 'option',
      name: K,
      value: DynamicListOptions<T>[K],
    ): this;
  }
}

type Item = Record<string, unknown>;

interface ListOptions extends DynamicListOptions<Item> {
  patterns?: HTMLElement[];
}

/** Room below the last row, in pixels. */
const SCROLLER_REST = 20;

const optionsOf = (list: HTMLElement) => $.data(list, 'options') as ListOptions | undefined;

function read(item: Item, name?: string, func?: (item: Item) => unknown): string {
  const value = name === undefined ? func?.(item) : item[name];
  return String((typeof value === 'function' ? value.call(item) : value) ?? '');
}

function createRow(options: ListOptions, item: Item, index: number, isLast: boolean): HTMLElement {
  const [first, middle, last] = options.patterns!;
  const pattern = index === 0 ? first! : isLast ? last! : middle!;
  const row = pattern.cloneNode(true) as HTMLElement;
  if (index === 0 && isLast) row.classList.add(...last!.classList);
  options.itemRenderFunc?.(row, item);
  const text = read(item, options.textPropertyName, options.textPropertyFunc);
  const value = read(item, options.valuePropertyName, options.valuePropertyFunc);
  const show = (place: string, words: string) =>
    $(row).find(`[id*="${place}"]`).empty().append($('<span id="text">').text(words));
  show('text', text);
  show('value', value);
  return $(row)
    .data('item', item)
    .on('click', () => options.onSelected?.(item))[0]!;
}

function render(list: HTMLElement): void {
  const options = optionsOf(list)!;
  options.patterns ??= $(list).children().slice(0, 3).detach().get();
  const items = options.data ?? [];
  const rows = items.map((item, index) => createRow(options, item, index, index === items.length - 1));
  $(list)
    .empty()
    .append(rows)
    .css('visibility', rows.length ? 'visible' : 'hidden');
  if (rows.length) invalidateSize(list);
}

/** The list is as high as its rows, and so is what scrolls it. */
function invalidateSize(list: HTMLElement): void {
  const heights = $(list.children)
    .get()
    .map((row) => $(row).outerHeight(true)!);
  const height = heights.reduce((sum, one) => sum + one, 0);
  $(list)
    .height(height)
    .closest('[id$="scroller"]')
    .height(height + SCROLLER_REST);
}

function init(list: HTMLElement, options?: ListOptions): void {
  const known = optionsOf(list);
  // Whoever brings no options empties a list that stands.
  $.data(list, 'options', { ...known, ...(options ?? { data: undefined }) });
  render(list);
}

export function dynamicList(
  this: JQuery,
  call?: string | ListOptions,
  ...option: [keyof ListOptions, unknown?]
) {
  const [name, value] = option;
  if (typeof call !== 'string') return this.each((_, list) => init(list, call));
  if (call === 'invalidateSize') return this.each((_, list) => invalidateSize(list));
  if (call !== 'option') throw new Error(`A dynamic list has no method "${call}".`);
  if (option.length < 2) return this[0] && optionsOf(this[0])?.[name];
  if (value === undefined || value === null) return this;
  return this.each((_, list) => init(list, { [name]: value }));
}

Object.assign($.fn, { dynamicList });
