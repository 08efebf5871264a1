/** Controls for a product whose pages need them: it loads this module before it makes its controls. */

import.meta.glob(['./*.{ts,css,html}', '!./*.test.ts'], { eager: true });
