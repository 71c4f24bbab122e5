import { Extensions } from './Extensions';

/** What areas tell every page before the client starts: values by the names of the page's globals. */
export const pageGlobals = new Extensions<(host: string) => Readonly<Record<string, string>>>();
