import { Extensions } from './Extensions';

/** Areas name here whose pages may show the client in a frame, beside its own: "https://www.example.com". */
export const frameAncestors = new Extensions<() => readonly string[]>();
