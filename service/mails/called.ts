/** What mail programs make a link of, wherever it stands. */
const LINK = /:\/\/|[\p{L}\p{N}]\.\p{L}{2,}/u;

/**
 * A name within a greeting. Anybody can type a name, and an address that the mail goes to: one with a link in it is left
 * out, else the service would send a stranger's invitation to their own site.
 */
export const called = (name: string, before = ' '): string => (LINK.test(name) ? '' : before + name);

/** A name in a list of people, where each has to stand: what would be a link comes apart. An address to write to stays. */
export const listed = (name: string): string =>
  /^[\w.+-]+@[\w.-]+$/.test(name)
    ? name
    : name.replace(/:(?=\/\/)/g, ': ').replace(/([\p{L}\p{N}])\.(?=\p{L}{2,})/gu, '$1. ');
