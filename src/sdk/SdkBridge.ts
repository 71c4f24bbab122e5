import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { isAllowedOrigin } from './hostOrigins';
import { PopupAdoption } from './PopupAdoption';

/** A message of the page around the client: `type` names who is meant, `action` what to do. */
export interface SdkMessage {
  readonly type: string;
  readonly action?: string;
  readonly [field: string]: unknown;
}
type Handler = (type: string, message: SdkMessage) => void;

const isFramed = () => window.parent !== window;
/** The window that embeds the client, or that opened it. */
const hostWindow = (): Window | null => (isFramed() ? window.parent : window.opener);

function isOwnPage(host: Window): boolean {
  try {
    return host.location.origin === window.location.origin;
  } catch {
    return false;
  }
}

/**
 * Where the host's page comes from. After a sign-in or a redirect the referrer is a page of ours, so what was found
 * first is kept. A wrong guess gives nothing away: the browser delivers only to the origin that is named.
 */
function hostOrigin(host: Window): string | undefined {
  if (isOwnPage(host)) return window.location.origin;
  const ancestor = isFramed() ? window.location.ancestorOrigins?.[0] : undefined;
  if (ancestor) return isAllowedOrigin(ancestor) ? ancestor : undefined;
  const referrer = URL.canParse(document.referrer) ? new URL(document.referrer).origin : '';
  const kept = Platform.getSessionValue(SessionKeys.SDK_HOST);
  const found = [referrer, kept].find((one) => one !== window.location.origin && isAllowedOrigin(one));
  if (found && found !== kept) Platform.setSessionValue(SessionKeys.SDK_HOST, found);
  return found ?? undefined;
}

const handlers = new Map<string, Handler>();
const adoption = new PopupAdoption((data) => SdkBridge.postEvent('widget', '_ping', data));

function receive({ source, origin, data }: MessageEvent): void {
  // Any page can hold a reference to this window: only the one around it gives orders, and only from where it may.
  if (source === null || source !== hostWindow() || !isAllowedOrigin(origin)) return;
  if (typeof data?.type !== 'string') return;
  if (origin !== window.location.origin) Platform.setSessionValue(SessionKeys.SDK_HOST, origin);
  if (data.type !== 'widget' || adoption.receive(data))
    for (const handle of [...handlers.values()]) handle(data.type, data);
}

/** A reload hides the page too; only a window that closes is gone for good, and its host takes it down. */
function sayGone(): void {
  if (!window.closed) return;
  for (const key of handlers.keys()) SdkBridge.postEvent(key, 'UNLOAD');
}

/** What the client and the page around it say to each other. */
export const SdkBridge = {
  /** Whether there is a page around this one that may hear and steer it. */
  hasHost(): boolean {
    const host = hostWindow();
    return host !== null && hostOrigin(host) !== undefined;
  },
  postEvent(type: string, event: string, data: object = {}): void {
    const host = hostWindow();
    const origin = host && hostOrigin(host);
    if (host && origin) host.postMessage({ ...data, type, event }, origin);
  },
  listen(key: string, handle: Handler): void {
    if (handlers.size === 0) {
      window.addEventListener('message', receive);
      window.addEventListener('pagehide', sayGone);
      if (!isFramed() && window.opener) adoption.start();
    }
    handlers.set(key, handle);
    SdkBridge.postEvent(key, 'READY');
  },
  unlisten(key: string): void {
    handlers.delete(key);
    if (handlers.size > 0) return;
    window.removeEventListener('message', receive);
    window.removeEventListener('pagehide', sayGone);
    adoption.stop();
  },
};
