/** Queries and fragments of addresses carry tokens; a stack's line and column stay. */
const QUERY = /((?:https?:\/|\s|^|["'(])\/[^\s?#"'()]*)[?#][^\s"'()]*?(?=(?::\d+){0,2}(?:[\s"'()]|$))/g;

export const withoutSecrets = (text: string): string => text.replace(QUERY, '$1');
