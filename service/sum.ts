/** What a figure of all items comes to. */
export const sum = <T>(items: T[], figure: (item: T) => number): number =>
  items.reduce((total, item) => total + figure(item), 0);
