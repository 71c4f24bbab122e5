export { AssetPath } from './AssetPath';
export { BroadcastChannelHelper } from './BroadcastChannelHelper';
export { Mutex } from './Mutex';
export { NativeShell, NativeShellHelpers } from './NativeShellHelpers';
export { Platform, PlatformFacts, type SdkLayout } from './Platform';
export { type Deployment, type DesktopShell, type DesktopSource, type Page, page, SPEAKERLESS } from './page';
export {
  type PermissionStatus,
  type PhonePlugins,
  type PhonePush,
  type PhonePushMessage,
  PhoneShellEvents,
} from './phoneShell';
export type { UserAgentData } from './userAgentData';
