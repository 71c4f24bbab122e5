import { use } from 'react';
import { TextsUnderWay } from './underWay';

/**
 * Holds a screen back until the texts of all others are there too, and not only those of the page by which somebody has
 * come in. A text that is late takes away what is shown around it: what may not go, such as a call, begins with all.
 */
export function useAllTexts(): void {
  const underWay = use(TextsUnderWay);
  if (underWay) use(underWay());
}
