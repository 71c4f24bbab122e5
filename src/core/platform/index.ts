export { AssetPath } from './AssetPath';
export { BroadcastChannelHelper } from './BroadcastChannelHelper';
export { Mutex } from './Mutex';
export { NativeShell, NativeShellHelpers } from './NativeShellHelpers';
export { type MeetingAction, Platform, PlatformFacts, type ScheduleAction, type SdkLayout } from './Platform';
export { type Deployment, type DesktopShell, type DesktopSource, type Page, page, SPEAKERLESS } from './page';
export {
  type DeepLink,
  type GuardedDevice,
  type PermissionStatus,
  type PhonePlugins,
  type PhonePush,
  type PhonePushMessage,
  type PhoneShell,
  PhoneShellEvents,
} from './phoneShell';
export { StorageArea } from './StorageArea';
export type { UserAgentData } from './userAgentData';
