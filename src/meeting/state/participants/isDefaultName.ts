/** Called as the service calls guests who haven't said who they are. */
export const isDefaultName = (name: string): boolean => /^\s*Guest \d/.test(name);
