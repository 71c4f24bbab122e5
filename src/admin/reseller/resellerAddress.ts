/** A page about all companies, wherever in the console one is. */
export const resellerAddress = (path: string) => `/admin${path}`;
