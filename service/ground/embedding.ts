import type { IncomingMessage } from 'node:http';

/** What browsers fetch without being asked by a person or a script: for a picture in a text, a style, a sound. */
const EMBEDDED =
  /^(audio|embed|font|image|manifest|object|script|style|track|video|.*worker|.*worklet|xslt)$/;

/** Whether a page only wants to draw, play or run the answer. Older browsers don't say. */
export const isEmbedded = ({ headers }: IncomingMessage) =>
  EMBEDDED.test(String(headers['sec-fetch-dest'] ?? ''));
