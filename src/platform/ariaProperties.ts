/**
 * What browsers from before 2025 lack to tell a screen reader what stands on the page. There an element has a copy of
 * the text of those that name it or tell its rule, and the copy follows them.
 */

const lacks = (property: string) => !(property in Element.prototype);

function copyText(property: string, attribute: string): void {
  const known = new WeakMap<Element, { sources: readonly Element[]; observer: MutationObserver }>();
  Object.defineProperty(Element.prototype, property, {
    configurable: true,
    get(this: Element) {
      return known.get(this)?.sources ?? null;
    },
    set(this: Element, sources: readonly Element[] | null) {
      known.get(this)?.observer.disconnect();
      known.delete(this);
      this.removeAttribute(attribute);
      if (!sources?.length) return;
      const copy = () =>
        this.setAttribute(attribute, sources.map(({ textContent }) => textContent.trim()).join(' '));
      const observer = new MutationObserver(copy);
      for (const source of sources)
        observer.observe(source, { childList: true, characterData: true, subtree: true });
      known.set(this, { sources, observer });
      copy();
    },
  });
}

/** Firefox before 119 knows the attributes alone. */
function reflect(property: string, attribute: string): void {
  Object.defineProperty(Element.prototype, property, {
    configurable: true,
    get(this: Element) {
      return this.getAttribute(attribute);
    },
    set(this: Element, value: string) {
      this.setAttribute(attribute, value);
    },
  });
}

const TEXTS = { ariaLabelledByElements: 'aria-label', ariaDescribedByElements: 'aria-description' };
const ATTRIBUTES = {
  role: 'role',
  ariaLabel: 'aria-label',
  ariaInvalid: 'aria-invalid',
  ariaExpanded: 'aria-expanded',
};

for (const [property, attribute] of Object.entries(TEXTS)) {
  if (lacks(property)) copyText(property, attribute);
}
for (const [property, attribute] of Object.entries(ATTRIBUTES)) {
  if (lacks(property)) reflect(property, attribute);
}

export {};
