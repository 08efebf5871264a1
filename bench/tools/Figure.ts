/** A measured value and the most that it may be. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  yardstick: number;
  yardstickName: string;
}

/** The middle time of several runs, in milliseconds. Runs before them warm up. */
export function time(job: () => void, runs = 31): number {
  const times = Array.from({ length: runs + 10 }, () => {
    const start = performance.now();
    job();
    return performance.now() - start;
  });
  return median(times.slice(10));
}

export const median = (values: number[]): number =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
