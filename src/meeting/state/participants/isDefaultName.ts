/** Whether a name is the one that the service gives to guests who haven't said who they are. */
export const isDefaultName = (name: string): boolean => /^\s*Guest \d/.test(name);
