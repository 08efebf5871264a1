import { HVMath } from '#core/math/HVMath';

/** What was computed may end in a fraction that nobody reads, such as 629.3000000000001. */
export const shortenFractions = (text: string): string =>
  text.replace(/\d+\.\d{9,}/g, (figure) => String(HVMath.round(Number(figure), 2)));
