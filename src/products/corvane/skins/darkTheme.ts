import { appDomain } from '#core/system/appDomain';
import darkTheme from './styles/Dark_Theme.css?url';

/** Offers dark colours, for a product that lets its user choose them. They are fetched when he does. */

const link = document.createElement('link');
link.rel = 'stylesheet';
// The application object finds a theme by its name, which a build changes.
link.href = `${darkTheme}#Dark_Theme.css`;
link.disabled = appDomain.app.getColorTheme() !== 'Dark';
document.head.append(link);
