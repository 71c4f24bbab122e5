/*
 * Gives the screens one object for everything about devices. Some entries go straight to
 * `MediaDevices` and hand its promise back; the others dispatch an action, which the device stores
 * handle. Choosing takes two steps: the `set…Device` entries announce a choice, and then either
 * `saveDevices` keeps it or `cancelSelectDevices` drops it.
 */
import { dispatch } from '@/core/dispatcher';
import { playAudioPreviewSound } from '../tones/playAudioPreviewSound';
import { MediaDevices } from './MediaDevices';

/** What the screens call that choose devices. */
export const MediaDeviceActions = {
  subscribe: () => MediaDevices.subscribe(),
  unsubscribe: () => MediaDevices.unsubscribe(),
  getMediaPreview: (audioDeviceId?: string, videoDeviceId?: string) =>
    MediaDevices.getMediaPreview(audioDeviceId, videoDeviceId),
  getVideoPreview: (deviceId?: string) => MediaDevices.getVideoPreview(deviceId),
  getAudioPreview: (deviceId?: string) => MediaDevices.getAudioPreview(deviceId),
  playAudioPreviewSound,

  initJoinSettings: (options: { joinWithMic: boolean; joinWithCamera: boolean }) =>
    dispatch({ type: 'INIT_JOIN_SETTINGS', options }),
  setJoinWithMic: (joinWithMic: boolean) => dispatch({ type: 'SET_JOIN_WITH_MIC', joinWithMic }),
  // Without `persist` the camera store changes this join alone; with it, the viewer's lasting
  // preference is changed and stored as well.
  setJoinWithCamera: (joinWithCamera: boolean, persist?: boolean) =>
    dispatch({ type: 'SET_JOIN_WITH_CAMERA', joinWithCamera, persist }),
  // Callers have no say over `persist` here, unlike with the camera above.
  setConnectAudio: (connectAudio: boolean) =>
    dispatch({ type: 'SET_CONNECT_AUDIO', connectAudio, persist: true }),

  setVideoInputDevice: (deviceId: string) => dispatch({ type: 'SET_VIDEO_INPUT_DEVICE', deviceId }),
  setAudioInputDevice: (deviceId: string) => dispatch({ type: 'SET_AUDIO_INPUT_DEVICE', deviceId }),
  setAudioOutputDevice: (deviceId: string) => dispatch({ type: 'SET_AUDIO_OUTPUT_DEVICE', deviceId }),
  cancelSelectDevices: () => dispatch({ type: 'CANCEL_SELECT_MEDIA_DEVICES' }),
  /** Keeps the chosen devices, and has a running call use them. */
  saveDevices: (emitUpdate = false) => dispatch({ type: 'SAVE_MEDIA_DEVICES', emitUpdate }),
};
