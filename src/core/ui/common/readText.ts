import { Strings } from '#core/resources/Strings';
import { Expressions } from '#core/utils/Expressions';

/** A text as an element declares it: by key, by a small expression, or as it stands. */
interface TextSource {
  id?: string;
  expr?: string;
  text?: string;
}

/** The first that is given, in this order; nothing when the element declares no text at all. */
export function readText({ id, expr, text }: TextSource): string | undefined {
  if (id) return Strings.get(id);
  return expr ? Expressions.eval(expr) : text;
}
