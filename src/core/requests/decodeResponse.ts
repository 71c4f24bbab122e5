import { RequestError } from './RequestError';

/** A list's answer that carries paging headers; they stay the texts that came. */
export interface PaginatedResponse<T = unknown> {
  per_page: string;
  total?: string;
  page: string;
  data: T;
}

const NO_JSON = Symbol();
const parse = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return NO_JSON;
  }
};

/**
 * What a failing answer says, in the service's own words where it has any: whatever kind of answer was wanted, and
 * whoever gave it. Files go to a storage that answers in a language of its own.
 */
export function readFailure(
  text: string,
  { status, statusText }: Pick<Response, 'status' | 'statusText'>,
): RequestError {
  const body = parse(text);
  if (body === NO_JSON) return new RequestError(`${status} ${statusText}`.trim(), status, undefined, false);
  const { errors, error } = (body ?? {}) as { errors?: unknown; error?: unknown };
  const [first] = errors && typeof errors === 'object' ? Object.entries(errors) : [];
  if (first) return new RequestError(String(first[1]), status, Array.isArray(errors) ? undefined : first[0]);
  if (error) return new RequestError(String((error as { message?: unknown }).message ?? error), status);
  return new RequestError('JSON not ok', status, undefined, false);
}

export async function decodeResponse(response: Response, asJson: boolean): Promise<unknown> {
  const text = await response.text().catch(() => null);
  if (!response.ok) throw readFailure(text ?? '', response);
  if (!asJson) return text;
  const body = parse(text ?? '');
  const data = body === NO_JSON ? null : body;
  const [perPage, page, total] = ['per-page', 'page', 'total'].map((name) => response.headers.get(name));
  if (data === null || !perPage || !page) return data;
  return { per_page: perPage, page, ...(total && { total }), data } satisfies PaginatedResponse;
}
