import './BaiduMapControl';

/** A map of the second provider for a product that has a page for it. */

import.meta.glob('./*.html', { eager: true });
