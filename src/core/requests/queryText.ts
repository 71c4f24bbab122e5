/** A value of a query text: repeated or bracketed keys give lists and records. */
type QueryValue = string | QueryValue[] | Query;
export interface Query {
  [key: string]: QueryValue;
}

/** "brackets" writes ids[]=1, "indices" ids[0]=1. */
export type ListForm = 'brackets' | 'indices';

interface Node {
  [key: string]: Node | string;
}

/**
 * Pluses become spaces before the escapes are read, so an escaped "%2B" still comes out as a plus.
 * A broken escape makes decodeURIComponent throw, and the text is then kept: "100%" stays "100%".
 */
const decode = (text: string) => {
  const spaced = text.replaceAll('+', ' ');
  try {
    return decodeURIComponent(spaced);
  } catch {
    return spaced;
  }
};

/** "a[b][]" names b in a, and the next place there. */
function segmentsOf(key: string): string[] {
  const open = key.indexOf('[');
  // Brackets count only when they follow a name and run to the end of the key: "[a]" and "a[b]c"
  // each stay one plain name.
  if (open <= 0 || !/^(\[[^[\]]*\])+$/.test(key.slice(open))) return [key];
  // For "a[b][]" the cut leaves "b][", which splits into "b" and "", giving ["a", "b", ""].
  return [key.slice(0, open), ...key.slice(open + 1, -1).split('][')];
}

function put(root: Node, segments: string[], value: string): void {
  let node = root;
  for (const [depth, segment] of segments.entries()) {
    // An empty segment takes the number of keys held so far, so ids[]=1&ids[]=2 fills 0 and 1. At
    // the root an empty name is kept as it is.
    const name = segment === '' && depth > 0 ? String(Object.keys(node).length) : segment;
    const held = node[name];
    const isLast = depth === segments.length - 1;
    if (isLast && held === undefined) {
      node[name] = value;
      return;
    }
    // A name that comes again becomes a list.
    const next: Node = typeof held === 'object' ? held : Object.create(null);
    // For a=1&a=2 the held "1" moves to key 0 and the new "2" lands on key 1.
    if (typeof held === 'string') next[0] = held;
    node[name] = next;
    node = next;
    if (isLast) node[Object.keys(node).length] = value;
  }
}

function asValue(node: Node | string): QueryValue {
  if (typeof node === 'string') return node;
  const keys = Object.keys(node);
  // Object.keys puts whole numbers in ascending order, so ids[1]=b&ids[0]=a still gives ["a",
  // "b"]. A gap, as in ids[0] and ids[2], gives a record.
  if (keys.every((key, index) => key === String(index))) return keys.map((key) => asValue(node[key]!));
  return recordOf(node);
}

function recordOf(node: Node): Query {
  // Names that every object inherits, such as toString or __proto__, are dropped, because the
  // result is an ordinary object.
  const entries = Object.entries(node).filter(([key]) => !(key in Object.prototype));
  return Object.fromEntries(entries.map(([key, value]) => [key, asValue(value)]));
}

export function parseQuery(search: string): Query {
  const root: Node = Object.create(null);
  for (const pair of search.replace(/^\?/, '').split('&')) {
    if (!pair) continue;
    // Only the first equals sign divides: "a=b=c" gives "b=c", and "a" alone gives an empty text.
    const end = pair.indexOf('=');
    const [key, value] = end < 0 ? [pair, ''] : [pair.slice(0, end), pair.slice(end + 1)];
    // The key is decoded before its brackets are looked for, so "a%5Bb%5D" works like "a[b]".
    put(root, segmentsOf(decode(key)), decode(value));
  }
  return recordOf(root);
}

/**
 * Undefined, functions and empty lists or objects write nothing, while null writes "name=". List
 * items that are objects get an index in both forms, which keeps the fields of one record
 * together.
 */
function* pairsOf(name: string, value: unknown, form: ListForm): Generator<string> {
  if (value === undefined || typeof value === 'function') return;
  if (Array.isArray(value)) {
    for (const [index, item] of value.entries())
      yield* pairsOf(`${name}[${form === 'indices' || typeof item === 'object' ? index : ''}]`, item, form);
  } else if (value instanceof Date) yield* pairsOf(name, value.toISOString(), form);
  else if (typeof value === 'object' && value !== null) {
    for (const [key, inner] of Object.entries(value)) yield* pairsOf(`${name}[${key}]`, inner, form);
  } else yield `${encodeURIComponent(name)}=${encodeURIComponent(String(value ?? ''))}`;
}

export function stringifyQuery(query: object | null | undefined, form: ListForm = 'brackets'): string {
  return Object.entries(query ?? {})
    .flatMap(([key, value]) => [...pairsOf(key, value, form)])
    .join('&');
}

/** With the sign in front, when there is anything to ask. */
export const withMark = (query: string): string => (query ? `?${query}` : '');
