/** Whether a text stands for itself: without values, tags or quoting there is nothing to work out. */
export const isPlain = (text: string): boolean => !/[{}<>]|''/.test(text);
