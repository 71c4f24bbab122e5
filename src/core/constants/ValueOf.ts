/** The union of a record's values: `type ChatMode = ValueOf<typeof ChatMode>`. */
export type ValueOf<T> = T[keyof T];
