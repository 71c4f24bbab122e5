const closed = new Set<string>();

/** Said of a page that is still being built. */
export const closePlace = (path: string) => closed.add(path);

/** Whether there is a page to see. What isn't there yet is offered nowhere, and carries no count of news. */
export const isOpen = (path: string | undefined): boolean => path === undefined || !closed.has(path);
