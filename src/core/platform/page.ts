import type { PhoneShell } from './phoneShell';

/** What a deployment tells the client in the start page's global `deployment`. */
export interface Deployment {
  /** Hosts, with all below them, that may serve as API base beside the page's own. */
  serviceDomains?: readonly string[];
  /** Where the OpenID sign-in of each environment starts, by its name in `rails_env`. */
  openIdHosts?: Readonly<Record<string, string>>;
  browserUpdateUrl?: string;
  browserDownloadUrl?: string;
  /** The host of the links that open the phone app. */
  appLinkHost?: string;
  /** The outside chat with the support team: its service, its script, and the id that its frame gets. */
  supportChat?: { host: string; scriptUrl: string; frameId: string };
  /** Answers with the region nearest to the caller, in this header. */
  regionProbe?: { url: string; header: string };
  /** Publisher and slot of the display ads. */
  ads?: { publisher: string; slot: string };
}

/** A screen or window that can be shared. */
export interface DesktopSource {
  id: string;
  name?: string;
  /** The address of its picture, or an image that can give one. */
  thumbnail?: string | { toDataURL(): string };
}

export interface DesktopShell {
  obtainDesktopStreams?: (
    onSources: (sources: DesktopSource[]) => void,
    onError: (error: Error) => void,
    options: { types: readonly string[]; thumbnailSize: { height: number; width: number } },
  ) => void;
}

declare global {
  interface Window {
    /** The origin that answers the client's requests; empty means the page's own. */
    apiUrl?: string;
    doc_host?: string;
    video_host?: string;
    rails_env?: string;
    /** There when the service offers browser push. */
    vapidPublicKey?: string;
    deployment?: Deployment;
    /** Whose pages may show the client in a frame or popup, as the page's policy lists them. */
    frameAncestors?: string;
    phoneShell?: PhoneShell;
    /** What the start page has asked for before the client was there, as this token's holder. */
    earlyAnswer?: { path: string; token: string; response: Promise<Response> } | undefined;
    /** Set by a page that is still loading the phone shell's own script. */
    phoneShellLoading?: Promise<unknown>;
    desktopShell?: DesktopShell;
    /** The recorder that replays visits, where a deployment has one. */
    visitRecorder?: { getSessionUrl(): string };
  }
}

/** The page that the client runs in. Tests hand in one that holds what they need. */
export type Page = Window & typeof globalThis;

export const page = globalThis as Page;

/**
 * For an audio context that only listens, or whose sound goes into a stream: without this each keeps the speakers awake,
 * a hundred times a second. Browsers that don't know it pass over it.
 */
export const SPEAKERLESS = { sinkId: { type: 'none' } } as AudioContextOptions;
