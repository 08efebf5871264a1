import { HVMath } from '#core/math/HVMath';

/** A figure that was computed may end in a fraction that nobody reads, such as 629.3000000000001 km. */
export const shortenFractions = (text: string): string =>
  text.replace(/^-?\d+\.\d{9,}(?=\D*$)/, (figure) => String(HVMath.round(Number(figure), 2)));
