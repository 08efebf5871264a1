import DOMPurify from 'dompurify';

// Told once: with each call they would be read anew.
DOMPurify.setConfig({
  ALLOWED_TAGS: 'a b br div em font i img li ol p s small span strong sub sup u ul'.split(' '),
  ALLOWED_ATTR: ['alt', 'color', 'href', 'src', 'title'],
  ALLOWED_URI_REGEXP: /^(https?|tel):/i,
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  RETURN_DOM_FRAGMENT: true,
});

/**
 * Markup that the service has written, without whatever could act on the application or look like a part of it:
 * `element.replaceChildren(cleanMarkup(text))`.
 */
export function cleanMarkup(markup: string): DocumentFragment {
  // Most of it is plain text, and a parser takes long.
  if (!/[<&]/.test(markup)) {
    const text = new DocumentFragment();
    text.append(markup);
    return text;
  }
  const clean = DOMPurify.sanitize(markup) as unknown as DocumentFragment;
  // A number to dial leaves the page standing by itself.
  for (const link of clean.querySelectorAll<HTMLAnchorElement>('a[href^="http" i]')) {
    link.target = '_blank';
    link.rel = 'noreferrer';
  }
  return clean;
}
