import { addSkins } from '#core/ui/common/addSkins';
import './forms.css';
import './MonthPicker';
import './SignControl';

/** Fields for a product that asks for a month or a signature: it loads this module before it makes its controls. */

addSkins(import.meta.glob<string>('./*.html', { query: '?raw', import: 'default', eager: true }));
