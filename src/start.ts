/** Registers the classes that are found by name, and starts the application. */
import './core/resources/defaultStrings';
import './core/resources/imageTable';

export function start(): void {}
