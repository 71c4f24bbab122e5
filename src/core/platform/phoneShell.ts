export type PermissionStatus = 'granted' | 'not_requested' | 'denied_once' | 'denied_always';
export type GuardedDevice = 'microphone' | 'camera';

/** What arrives by the phone's push service: a notice, which may have been tapped, or bare data. */
export interface PhonePushMessage {
  messageType: 'notification' | 'data';
  /** How the notice was tapped; nothing when it has only arrived. */
  tap?: 'foreground' | 'background';
  /** What the service sent along, as JSON. */
  payload?: string;
}

/** How Android shows and sounds the notices that name this channel. */
interface PhonePushChannel {
  id: string;
  name: string;
  description: string;
  importance: number;
  sound: string;
  light: boolean;
  lightColor: string;
  vibration: readonly number[];
  badge: boolean;
}

export interface PhonePush {
  hasPermission(): Promise<boolean>;
  requestPermission(): Promise<boolean>;
  getToken(): Promise<string>;
  onMessage(hear: (message: PhonePushMessage) => void): Promise<unknown>;
  onTokenRefresh(hear: (token: string) => void): Promise<unknown>;
  onSignInState(hear: (isSignedIn: boolean) => void): Promise<unknown>;
  createChannel(channel: PhonePushChannel): Promise<unknown>;
  isAutoInit(): Promise<boolean>;
  setAutoInit(on: boolean): Promise<unknown>;
  unregister(): Promise<unknown>;
}

/** What the phone shell's plugins offer, by the name under which each registers. Any of them may be missing. */
export interface PhonePlugins {
  device: { platform: string; version: string };
  appVersion: { versionNumber(): Promise<string>; packageName(): Promise<string> };
  inAppBrowser: { open: (url?: string | URL, target?: string, features?: string) => Window | null };
  statusBar: {
    overlay(on: boolean): void;
    background(color: string): void;
    content(style: 'light' | 'default'): void;
    hide(): void;
    show(): void;
  };
  keyboard: { hide(): void; show(): void };
  diagnostic: {
    status(device: GuardedDevice): Promise<PermissionStatus>;
    /** `withStorage` asks for the picture folder too, which nothing here needs. */
    request(device: GuardedDevice, withStorage?: boolean): Promise<PermissionStatus>;
    osVersion(): Promise<{ apiLevel: number }>;
    openSettings(page: 'app' | 'notifications' | 'wireless'): void;
  };
  iosWebRtc: {
    registerGlobals(): void;
    observeVideo(element: HTMLVideoElement): void;
    refreshVideos(): void;
  };
  backgroundMode: { enable(): void; disable(): void; isScreenOff?: () => Promise<boolean> };
  notification: {
    schedule(notification: { id?: number; title?: string; text?: string; [option: string]: unknown }): void;
    cancel(id: number): void;
    [operation: string]: unknown;
  };
  push: PhonePush;
  keepAwake: { on(): void; off(): void };
  proximity: { enable(): void; disable(): void };
  gestures: { allowNavigation(on: boolean): void };
  cookies: { flush(): void };
  androidScreenshare: { ping(): Promise<unknown>; [operation: string]: unknown };
  audioRoute: { currentMode(): Promise<string>; [operation: string]: unknown };
  saveFile: { save(bytes: Blob, fileName: string): Promise<unknown> };
  deepLinks: {
    start(): Promise<unknown>;
    latest(): Promise<DeepLink>;
    track(on: boolean): Promise<unknown>;
  };
  ombrixHelper: {
    setBackgroundColor(color: string): void;
    hideKeyboardAccessoryBar?: (hide: boolean) => void;
  };
}

/** The link that opened the app: one of the link service's own, which names an address, or any other. */
interface DeepLink {
  isServiceLink: boolean;
  canonicalUrl?: string;
  otherLink?: string;
}

/** The phone shell's global object. Its events reach the document under the names below. */
export interface PhoneShell {
  platformId: 'android' | 'ios';
  /** True from the ready event on, for code that comes later. */
  isReady?: boolean;
  plugins: Partial<PhonePlugins> & Record<string, unknown>;
}

export const PhoneShellEvents = {
  READY: 'phoneshellready',
  RESUME: 'phoneshellresume',
  KEYBOARD_HIDDEN: 'phoneshellkeyboardhidden',
} as const;
