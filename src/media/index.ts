/**
 * What the rooms use of the media: stores to read, actions to call. The container that runs a call is
 * loaded late, from "@/media/container".
 */
export type * from './actions/enginePayloads';
export { MediaActions } from './actions/MediaActions';
export type * from './actions/mediaPayloads';
export { matchCameras } from './cameras/matchCameras';
export { AudioInputStore } from './devices/AudioInputStore';
export { AudioOutputStore } from './devices/AudioOutputStore';
export type { CameraDevice } from './devices/CameraDevice';
export type { DeviceEntry } from './devices/DeviceEntry';
export type * from './devices/devicePayloads';
export { MediaDeviceActions } from './devices/MediaDeviceActions';
export { MediaDevices } from './devices/MediaDevices';
export { MediaHelpers } from './devices/MediaHelpers';
export type { UserMediaErrorKey } from './devices/userMediaErrors';
export { VideoInputStore } from './devices/VideoInputStore';
export { type VideoSource, VideoSourceStore } from './devices/VideoSourceStore';
export type * from './engine/EngineOptions';
export { MediaConfigActions } from './engine/MediaConfigActions';
export { Video } from './engine/Video';
export { VideoActions } from './engine/VideoActions';
export { Meeting, type MeetingSide } from './MeetingLink';
export { Phone, PhoneSessionStatus } from './phone/Phone';
export { PhoneActions } from './phone/PhoneActions';
export type * from './phone/phonePayloads';
export { VideoStore } from './players/VideoStore';
export { StatsWorkerClient } from './statistics/StatsWorkerClient';
export { MediaStreamStore } from './streams/MediaStreamStore';
