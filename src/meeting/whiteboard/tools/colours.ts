import type { MessageId } from '@/locales';

/** Colours that everybody can tell apart, on paper and on most pictures. */
export const COLOURS = [
  ['#000000', 'whiteboard.colour.black'],
  ['#7a7a7a', 'whiteboard.colour.grey'],
  ['#e5342a', 'whiteboard.colour.red'],
  ['#f08c00', 'whiteboard.colour.orange'],
  ['#14865a', 'whiteboard.colour.green'],
  ['#1f6feb', 'whiteboard.colour.blue'],
  ['#7b3fe4', 'whiteboard.colour.violet'],
  ['#ffffff', 'whiteboard.colour.white'],
] as const satisfies readonly (readonly [string, MessageId])[];
