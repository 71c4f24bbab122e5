import { pathInside } from '@/core/validation/pathInside';

/** What leads on after an entry page: the place that was wanted, and the code of an invitation. */
const KEPT = ['code', 'redirectTo'] as const;

/** Another page of the entry, from which people still get to where they wanted. */
export function entryPath(path: string, search: string, redirectTo?: string): string {
  const query = new URLSearchParams(search);
  const wanted = { code: query.get('code'), redirectTo: redirectTo ?? pathInside(query.get('redirectTo')) };
  const kept = new URLSearchParams(KEPT.flatMap((key) => (wanted[key] ? [[key, wanted[key]]] : [])));
  return kept.size > 0 ? `${path}?${kept}` : path;
}
