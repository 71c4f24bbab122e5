import { Platform } from '@/core/platform';
import { PopupAdoption } from './PopupAdoption';

/** A message of the page around the client: `type` names who is meant, `action` what to do. */
export interface SdkMessage {
  readonly type: string;
  readonly action?: string;
  readonly [field: string]: unknown;
}
type Handler = (type: string, message: SdkMessage) => void;

const { host } = Platform;
const handlers = new Map<string, Handler>();
const adoption = new PopupAdoption((data) => SdkBridge.postEvent('widget', '_ping', data));

function receive({ source, origin, data }: MessageEvent): void {
  if (typeof data?.type !== 'string' || !host.allows(origin)) return;
  // The last word of a page that goes: by the time that it arrives, nobody may be there any more.
  const isFarewell = source === null && data.type === 'widget' && data.action === '_ping';
  // Any page can hold a reference to this window: only the one around it gives orders, and only from where it may.
  if (!isFarewell && (source === null || source !== host.window)) return;
  host.remember(origin);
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
  postEvent(type: string, event: string, data: object = {}): void {
    host.tell({ ...data, type, event });
  },
  listen(key: string, handle: Handler): void {
    if (handlers.size === 0) {
      window.addEventListener('message', receive);
      window.addEventListener('pagehide', sayGone);
      if (!host.isFrame && host.window) adoption.start();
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
