import $ from 'jquery';
import { Consts } from '#core/consts/Consts';
import { Debug } from '#core/debug/Debug';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { tellBroken } from './attempt';
import type { BaseUIControl, ControlOptions } from './BaseUIControl';
import type { IUIManager } from './IUIManager';
import { controlOf, walk } from './iui';
import { getOptions } from './optionSets';

declare module '#core/system/appDomain' {
  interface AppDomain {
    /** The markup of each template, with one root element. */
    skins: Record<string, string>;
  }
}

appDomain.skins ??= {};

type ControlClass = (new () => BaseUIControl) & { prototype: BaseUIControl; isLate?: boolean };

const DECLARATIONS = '[data-class], input, select, textarea, button';

/** The template name by which a declaration keeps its own markup. */
export const INNER = '_inner';

const parsed = new Map<string, HTMLTemplateElement>();

/** A new element made from markup; markup seen before is copied instead of parsed again. */
function toElement(markup: string): HTMLElement {
  let template = parsed.get(markup);
  if (!template) {
    template = document.createElement('template');
    template.innerHTML = markup.trim();
    parsed.set(markup, template);
  }
  return document.importNode(template.content.firstElementChild as HTMLElement, true);
}

const joinStyles = (first: string, second: string): string => {
  const start = first.trim();
  return `${start && !start.endsWith(';') ? `${start};` : start} ${second}`.trim();
};

/** Lays the attributes of a declaration over those of the element that takes its place. */
function copyAttributes(from: Element, to: Element): void {
  for (const { name, value } of Array.from(from.attributes)) {
    const own = to.getAttribute(name) ?? '';
    if (name === 'type') continue;
    if (name === 'class') to.className = `${own} ${value}`.trim();
    else if (name === 'style') to.setAttribute(name, joinStyles(own, value));
    else to.setAttribute(name, value);
  }
}

/** Turns the declarations of the start page and of the templates into controls. */
export class UIFactory {
  static {
    Classes.createClass(UIFactory, 'core.ui.common.UIFactory');
  }

  static readonly ALIASES: Record<string, string> = {
    button: 'Button',
    reset: 'Button',
    submit: 'ButtonSubmit',
    checkbox: 'Checkbox',
    radio: 'RadioButton',
    text: 'TextInput',
    maskedText: 'MaskedTextInput',
    number: 'TextInput',
    email: 'TextInput',
    password: 'TextInput',
  };
  static readonly TEXT_AREA: string = 'TextArea';
  static readonly BUTTON: string = 'Button';

  static {
    Consts.copyTo(UIFactory);
  }

  /**
   * Puts the templates in the place of all declarations below the root, before any control stands there.
   * With `single` it does so for the root itself and answers the new element.
   */
  static prepareUI($root: JQuery, single = false): JQuery {
    const root = $root[0];
    if (!root || controlOf(root)) return $root;
    if (single && root.matches(DECLARATIONS)) {
      const element = UIFactory.expand(root);
      if (element !== root) return $(element);
    }
    for (const element of Array.from(root.querySelectorAll<HTMLElement>(DECLARATIONS))) {
      // An outer declaration may have dropped the inner one with its old markup.
      if (root.contains(element)) UIFactory.expand(element);
    }
    return $root;
  }

  static createHtmlDeclaration(className: string, skin?: string): string {
    const element = document.createElement('div');
    element.dataset.class = className;
    if (skin) element.dataset.skin = skin;
    return element.outerHTML;
  }

  /** The declarations directly below the root, grouped by class name in the order of first appearance. */
  static collectClasses($root: JQuery, uiManager?: IUIManager): Map<string, ControlOptions[]> {
    const found = new Map<string, ControlOptions[]>();
    UIFactory.forEachChildren($root, (element) => {
      const className = UIFactory.getClassName(element);
      if (!className) return false;
      const options = UIFactory.describe(element, uiManager);
      const others = found.get(className);
      if (others) others.push(options);
      else found.set(className, [options]);
      return true;
    });
    return found;
  }

  /** The same grouping over all declarations below the root, however deep, and the root itself. */
  static fastCollectClasses($root: JQuery, uiManager?: IUIManager): Map<string, ControlOptions[]> {
    const found = new Map<string, ControlOptions[]>();
    const elements = $root.find('[data-class], input, button').get();
    if ($root[0]?.matches(DECLARATIONS) && !controlOf($root[0])) elements.unshift($root[0]);
    for (const element of elements) {
      const className = UIFactory.getClassName(element);
      if (!className) continue;
      const options = { id: element.id || undefined, container: element, uiManager };
      found.set(className, [...(found.get(className) ?? []), options]);
    }
    return found;
  }

  /**
   * Builds the controls declared directly below the root; each builds those inside it. All of a level
   * stand before the first is initialised. One that breaks is logged and left out, and whoever waits for it is told.
   */
  static createControls($root: JQuery, uiManager?: IUIManager): BaseUIControl[] {
    return UIFactory.build(UIFactory.collectClasses($root, uiManager));
  }

  /** Puts a declaration's template in its place and builds its control, beside others that stand already. */
  static createControl($declaration: JQuery, uiManager?: IUIManager): BaseUIControl | undefined {
    const [element] = UIFactory.prepareUI($declaration, true);
    const className = UIFactory.getClassName(element) ?? '';
    return UIFactory.build(new Map([[className, [UIFactory.describe(element, uiManager)]]]))[0];
  }

  private static describe(element: HTMLElement, uiManager?: IUIManager): ControlOptions {
    return { id: element.id || undefined, $container: $(element), uiManager };
  }

  private static build(classes: Map<string, ControlOptions[]>): BaseUIControl[] {
    const controls: BaseUIControl[] = [];
    for (const [className, declarations] of classes) {
      const type = appDomain.findUIClass(className) as ControlClass | undefined;
      if (!type) {
        UIFactory.tellFailure(className, new Error('There is no such class.'));
        continue;
      }
      for (const options of declarations) {
        UIFactory.guard(className, () => controls.push(create(type, { ...options, manualInit: true })));
      }
    }
    return controls.filter((control) => UIFactory.guard(control.className, () => control.init()));
  }

  /** Walks the declarations below the root; the function answers whether to leave out what is inside one. */
  static forEachChildren($root: JQuery, callback: (element: HTMLElement) => boolean): void {
    // Most elements hold none, and the browser tells that faster than a walk.
    if (!$root[0]?.querySelector(DECLARATIONS)) return;
    walk($root[0], (element) => element.matches(DECLARATIONS) && callback(element));
  }

  /**
   * Puts a template in a declaration's place. A child of the declaration with the id of a part of the
   * template takes that part's place.
   */
  static replaceContainerWithSkin(
    declaration: HTMLElement,
    markup: string,
    withChildren = true,
  ): HTMLElement {
    const element = toElement(markup);
    for (const child of withChildren ? Array.from(declaration.children) : []) {
      const part = child.id && element.querySelector(`[id="${CSS.escape(child.id)}"]`);
      if (!part) continue;
      const replacement = document.createElement(child.tagName);
      for (const { name, value } of Array.from(part.attributes)) replacement.setAttribute(name, value);
      copyAttributes(child, replacement);
      part.replaceWith(replacement);
    }
    copyAttributes(declaration, element);
    declaration.replaceWith(element);
    return element;
  }

  private static expand(element: HTMLElement): HTMLElement {
    const className = UIFactory.getClassName(element);
    const type = className && (appDomain.findUIClass(className) as ControlClass | undefined);
    const markup = type && UIFactory.getMarkup(element, type);
    if (!markup) return element;
    const replacement = UIFactory.replaceContainerWithSkin(element, markup);
    if (!element.dataset.class) replacement.dataset.class = className;
    if (!type.isLate) UIFactory.prepareUI($(replacement));
    return replacement;
  }

  private static getClassName(element: HTMLElement): string | undefined {
    const alias = UIFactory.ALIASES[element.getAttribute('type') ?? ''];
    if (alias || element.dataset.class) return alias ?? element.dataset.class;
    if (element instanceof HTMLButtonElement) return UIFactory.BUTTON;
    return element instanceof HTMLTextAreaElement ? UIFactory.TEXT_AREA : undefined;
  }

  /**
   * The markup of a declaration's template; nothing when it keeps its own. Where none is named it is that of
   * the class ("list"), or the one that its set has besides ("listSelectable").
   */
  private static getMarkup({ dataset }: HTMLElement, { prototype }: ControlClass): string | undefined {
    const { skins } = appDomain;
    const { set = 'default' } = dataset;
    const name = prototype.shortClassName[0].toLowerCase() + prototype.shortClassName.slice(1);
    const ofSet = name + set[0].toUpperCase() + set.slice(1);
    const skin =
      dataset.skin || getOptions(prototype, set).skin || (Object.hasOwn(skins, ofSet) ? ofSet : name);
    return skin !== INNER && Object.hasOwn(skins, skin) ? skins[skin] : undefined;
  }

  private static guard(className: string, job: () => void): boolean {
    try {
      job();
      return true;
    } catch (error) {
      UIFactory.tellFailure(className, error as Error);
      return false;
    }
  }

  private static tellFailure(className: string, { message, stack }: Error): void {
    const what = `className ${className} exception: ${message}\n${stack}`;
    Debug.error(`UIFactory.createControls class isn't loaded or exception: ${what}`);
    tellBroken();
  }
}
