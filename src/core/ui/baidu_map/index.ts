/** A map of the second provider for a product that has a page for it. */

import.meta.glob(['./*.{ts,css,html}', '!./*.test.ts'], { eager: true });
