/** How many times slower than this machine the phones are that the application is measured for. */
export const SLOWDOWN = 4;
