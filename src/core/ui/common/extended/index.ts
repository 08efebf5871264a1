import { addSkins } from '#core/ui/common/addSkins';
import './extended.css';
import './MaskedTextInput';
import './PageContainer2';
import './PopupWindow';

/** Controls for a product whose pages need them: it loads this module before it makes its controls. */

addSkins(import.meta.glob<string>('./*.html', { query: '?raw', import: 'default', eager: true }));
