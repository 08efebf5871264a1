export { texts } from '../es_XL/features';
