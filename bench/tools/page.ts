import '../../src/products/corvane/skins/styles/index.css';
import type { Figure } from './Figure';

declare global {
  interface Window {
    measures: Record<string, () => Promise<{ measure(): Promise<Figure[]> }>>;
  }
}

window.measures = import.meta.glob<{ measure(): Promise<Figure[]> }>('../*.ts');
