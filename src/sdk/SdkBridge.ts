/** A message of the page around the client: `type` names who is meant, `action` what to do. */
export interface SdkMessage {
  readonly type: string;
  readonly action?: string;
  readonly [field: string]: unknown;
}
type Handler = (type: string, message: SdkMessage) => void;

/** The window that embeds the client, or that opened it. */
const hostWindow = (): Window | null => (window.parent === window ? window.opener : window.parent);

const handlers = new Map<string, Handler>();

const receive = ({ source, data }: MessageEvent): void => {
  // Nobody else gives orders: any page that holds a reference to this window could send them.
  if (source === null || source !== hostWindow() || typeof data?.type !== 'string') return;
  for (const handle of [...handlers.values()]) handle(data.type, data);
};

/** What the client and the page around it say to each other. */
export const SdkBridge = {
  postEvent: (type: string, event: string, data: object = {}): void =>
    hostWindow()?.postMessage({ ...data, type, event }, '*'),
  listen(key: string, handle: Handler): void {
    if (handlers.size === 0) window.addEventListener('message', receive);
    handlers.set(key, handle);
    SdkBridge.postEvent(key, 'READY');
  },
  unlisten(key: string): void {
    handlers.delete(key);
    if (handlers.size === 0) window.removeEventListener('message', receive);
  },
};
