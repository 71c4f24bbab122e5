/** The devices by themselves, for screens that choose or switch them before the engine is there. */
export { AudioInputStore } from './AudioInputStore';
export { MediaDeviceActions } from './MediaDeviceActions';
export { WIDE } from './pictures';
export { classifyUserMediaError, type UserMediaErrorKey } from './userMediaErrors';
export { VideoInputStore } from './VideoInputStore';
