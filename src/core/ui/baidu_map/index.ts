import { addSkins } from '#core/ui/common/addSkins';
import './BaiduMapControl';

/** A map of the second provider for a product that has a page for it. */

addSkins(import.meta.glob<string>('./*.html', { query: '?raw', import: 'default', eager: true }));
