import './extended.css';
import './MaskedTextInput';
import './PageContainer2';
import './PopupWindow';

/** Controls for a product whose pages need them: it loads this module before it makes its controls. */

import.meta.glob('./*.html', { eager: true });
