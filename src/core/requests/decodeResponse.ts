import { RequestError } from './RequestError';

/** A list's answer that carries paging headers; they stay the texts that came. */
export interface PaginatedResponse<T = unknown> {
  per_page: string;
  total?: string;
  page: string;
  data: T;
}

const NO_JSON = Symbol();

/** The service's own words for what went wrong, and with what. */
function reasonIn(body: unknown, { status, statusText }: Response): [message: string, field?: string] {
  if (body === NO_JSON) return [`${status} ${statusText}`];
  const { errors, error } = (body ?? {}) as { errors?: unknown; error?: unknown };
  const [first] = errors && typeof errors === 'object' ? Object.entries(errors) : [];
  if (first) return [String(first[1]), Array.isArray(errors) ? undefined : first[0]];
  if (error) return [String((error as { message?: unknown }).message ?? error)];
  return ['JSON not ok'];
}

export async function decodeResponse(response: Response, asJson: boolean): Promise<unknown> {
  const fail = (message: string, field?: string) =>
    new RequestError(message || `${response.url.replace(/[?#].*/, '')}: Error`, response.status, field);
  if (!asJson) {
    if (response.ok) return response.text().catch(() => null);
    throw fail(await response.text().catch((error: Error) => error.message));
  }
  const body: unknown = await response.json().catch(() => NO_JSON);
  if (!response.ok) throw fail(...reasonIn(body, response));
  const data = body === NO_JSON ? null : body;
  const [perPage, page, total] = ['per-page', 'page', 'total'].map((name) => response.headers.get(name));
  if (data === null || !perPage || !page) return data;
  return { per_page: perPage, page, ...(total && { total }), data } satisfies PaginatedResponse;
}
