import { provideModules } from '#core/system/loadModule';

/** Each locale's table is a file of its own, fetched when the locale is chosen. */
const modules = import.meta.glob('/res/locale/**/strings*.ts');

provideModules(
  Object.fromEntries(Object.entries(modules).map(([path, load]) => [path.replace(/^\/|\.ts$/g, ''), load])),
);
