/** Fields for a product that asks for a month or a signature: it loads this module before it makes its controls. */

import.meta.glob(['./*.{ts,css,html}', '!./*.test.ts'], { eager: true });
