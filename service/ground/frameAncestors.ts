import { Extensions } from './Extensions';

/**
 * Areas name here whose pages may show the client at this host in a frame, beside its own: "https://www.example.com".
 */
export const frameAncestors = new Extensions<(host: string) => readonly string[]>();
