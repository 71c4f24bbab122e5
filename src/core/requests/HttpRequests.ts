import { delay } from 'es-toolkit';
import { LocalKeys } from '@/core/constants';
import type { Nothing } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { ApiBase } from './ApiBase';
import { decodeResponse } from './decodeResponse';
import { stringifyQuery, withMark } from './queryText';
import { RequestError } from './RequestError';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The service no longer knows the session; `sdk` when the keep-alive of an embedded client found out. */
    REQUEST_UNAUTHORIZED: { sdk?: true };
    /** The service had forgotten this page's session, and has given it another one. The push connection follows. */
    SESSION_RENEWED: Nothing;
  }
}

export type RequestHeaders = Readonly<Record<string, string>>;

export interface RequestOptions {
  headers?: RequestHeaders | undefined;
  /** The body goes as JSON text, with the JSON headers. */
  jsonReq?: boolean | undefined;
  /** The answer is read as JSON (the default) or as text. */
  jsonResp?: boolean | undefined;
  /** Statuses after which a read is tried once more; null: only when no answer came. */
  retryOn?: readonly number[] | null | undefined;
  /** This read changes something: it is sent once, as a write is. */
  changes?: boolean | undefined;
  signal?: AbortSignal | undefined;
}

interface Sending extends RequestOptions {
  body?: unknown;
  isBlob?: boolean;
  credentials?: RequestCredentials;
}

const RETRY_ON = [504];
const RETRY_MS = 250;
const JSON_HEADERS = { 'Content-Type': 'application/json; charset=UTF-8', Accept: 'application/json' };

/** Requests to the service and what its answers mean. Only reads are repeated: a write may have arrived. */
export abstract class HttpRequests extends ApiBase {
  protected token: string | undefined;
  #account: string | undefined;

  /** Whose page this is; nothing for a guest's. */
  setAccountId(id: number | string | undefined): void {
    this.#account = id === undefined ? undefined : String(id);
  }

  /** Reads the token anew when the service has refused this one; whether there is another one now. */
  protected abstract renewToken(refused: string | undefined): Promise<boolean>;

  /**
   * The token, and the account that the page shows: all pages of a browser have one session, and somebody else may
   * have signed in beside this one. A service on another host has this page's session alone, and its rules for
   * foreign pages don't know the name. A language picked at the door is the one for new accounts and for mails.
   */
  #ownHeaders(): Record<string, string> {
    const isHere = this.origin === this.page.location?.origin;
    const language = Platform.getLocalValue(LocalKeys.LANGUAGE);
    return {
      ...(this.token && { 'X-CSRF-Token': this.token }),
      ...(this.#account && isHere && { 'X-Account-Id': this.#account }),
      ...(language && { 'Accept-Language': language }),
    };
  }

  /** Whether an address is the service's. Files lie in storage elsewhere, which knows no session of ours. */
  #isOurs(url: string): boolean {
    return new URL(url, this.origin).origin === new URL(this.origin).origin;
  }

  get<T = unknown>(url: string, params?: object | null, options: RequestOptions = {}): Promise<T> {
    const query = stringifyQuery(params);
    return this.#send('GET', url + (url.includes('?') && query ? `&${query}` : withMark(query)), options);
  }
  put<T = unknown>(url: string, body?: unknown, options: RequestOptions = {}): Promise<T> {
    return this.#send('PUT', url, { ...options, body });
  }
  post<T = unknown>(url: string, body?: unknown, options: RequestOptions = {}): Promise<T> {
    return this.#send('POST', url, { ...options, body });
  }
  delete<T = unknown>(url: string, body?: unknown, options: RequestOptions = {}): Promise<T> {
    return this.#send('DELETE', url, { ...options, body });
  }

  getJSON<T = unknown>(
    url: string,
    params?: object | null,
    headers?: RequestHeaders,
    options: Pick<RequestOptions, 'retryOn' | 'signal' | 'changes'> = {},
  ): Promise<T> {
    return this.get(url, params, { ...options, headers, jsonReq: true });
  }
  putJSON<T = unknown>(url: string, body?: unknown, headers?: RequestHeaders): Promise<T> {
    return this.put(url, body, { headers, jsonReq: true });
  }
  postJSON<T = unknown>(url: string, body?: unknown, headers?: RequestHeaders): Promise<T> {
    return this.post(url, body, { headers, jsonReq: true });
  }
  deleteJSON<T = unknown>(url: string, body?: unknown, headers?: RequestHeaders): Promise<T> {
    return this.delete(url, body, { headers, jsonReq: true });
  }

  getBlob(url: string): Promise<Blob> {
    return this.#send('GET', url, { headers: {}, credentials: 'omit', isBlob: true });
  }

  async #send<T>(method: string, path: string, sending: Sending): Promise<T> {
    const { body, headers, jsonReq = false, jsonResp = true, isBlob = false, signal } = sending;
    const isChange = method !== 'GET' || Boolean(sending.changes);
    const url = this.prefixApiUrl(path);
    const isOurs = this.#isOurs(url);
    const ask = () => {
      // what goes along when a caller gives no headers; the token goes to the service alone
      const own = isOurs ? this.#ownHeaders() : {};
      const init: RequestInit = {
        method,
        headers: jsonReq ? { ...JSON_HEADERS, ...own, ...headers } : (headers ?? own),
        credentials: sending.credentials ?? (this.platform.isPhoneShell() ? 'include' : 'same-origin'),
        ...(body ? { body: jsonReq ? JSON.stringify(body) : (body as BodyInit) } : {}),
        ...(signal && { signal }),
      };
      if (isChange) return this.page.fetch(url, init);
      return this.#read(url, sending.retryOn === undefined ? RETRY_ON : sending.retryOn, init);
    };
    const sent = this.token;
    let response = await ask();
    // The service forgets a guest's session after a while. It refused before it did anything, so once more is safe.
    const isStale = response.status === 403 && isChange && isOurs;
    // Only with the answer does the browser have the cookie that holds from now on.
    if (isStale && (await this.renewToken(sent)))
      response = await ask().finally(() => this.dispatcher.dispatch({ type: 'SESSION_RENEWED' }));
    if (response.status === 401 && isOurs) this.dispatcher.dispatch({ type: 'REQUEST_UNAUTHORIZED' });
    if (!isBlob) return (await decodeResponse(response, jsonResp)) as T;
    if (!response.ok) throw new RequestError(`${response.status} ${response.statusText}`, response.status);
    return (await response.blob()) as T;
  }

  /** The answer to a request that the start page has sent already, once, and only to whom it was given. */
  #takeEarly(url: string): Promise<Response> | undefined {
    const early = this.page.earlyAnswer;
    if (early?.path !== url) return undefined;
    this.page.earlyAnswer = undefined;
    return early.token === this.token ? early.response : undefined;
  }

  async #read(url: string, retryOn: readonly number[] | null, init: RequestInit): Promise<Response> {
    try {
      const response = await (this.#takeEarly(url) ?? this.page.fetch(url, init));
      if (!retryOn?.includes(response.status)) return response;
    } catch (error) {
      if (init.signal?.aborted) throw error;
    }
    await delay(RETRY_MS);
    return this.page.fetch(url, init);
  }
}
