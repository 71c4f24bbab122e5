/*
 * Turns requests from screens into actions on the shared dispatcher and keeps no state of its own.
 * The methods written out here build one plain object and dispatch it, so the effect is up to the
 * stores that listen. Two of them decide something first: the camera choice is checked against the
 * video sources held in their store, and a file that is neither sound nor film goes to the room
 * instead of the dispatcher.
 */
import { VideoType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import type { CameraDevice } from '../devices/CameraDevice';
import { deviceFailures } from '../devices/userMediaErrors';
import { VideoSourceStore } from '../devices/VideoSourceStore';
import { Meeting } from '../MeetingLink';
import type { JoinOptions, MediaSharingOptions, PresentableFile } from './mediaPayloads';

/** What screens ask of the media, and what becomes of it. */
export const MediaActions = {
  // Each option has its own default, so the action carries all three: `{ joinWithCamera: true }`
  // goes out with `connectAudio` true and `ensureMicUnmuted` false.
  startCall: ({
    connectAudio = true,
    joinWithCamera = false,
    ensureMicUnmuted = false,
  }: Partial<JoinOptions> = {}) =>
    dispatch({ type: 'START_CALL', options: { connectAudio, joinWithCamera, ensureMicUnmuted } }),
  restart: () => dispatch({ type: 'RESTART_VIDEO' }),
  reset: () => dispatch({ type: 'MEDIA_CLIENT_RESET' }),

  // Shares its action type with `receivedLocalVideoTrack` of the engine's actions, but here the
  // caller names the participant and the track is a bare pair of stream and type.
  setLocalMediaStream: (
    stream: MediaStream,
    participantId: number | string,
    videoType: VideoType = VideoType.CAMERA,
  ) => dispatch({ type: 'RECEIVE_LOCAL_VIDEO_TRACK', track: { stream, videoType }, participantId }),
  setRemoteMediaStream: (mediaStream: MediaStream | null) =>
    dispatch({ type: 'SET_REMOTE_MEDIA_STREAM', mediaStream }),
  setContentMediaStream: (mediaStream: MediaStream | null) =>
    dispatch({ type: 'SET_CONTENT_MEDIA_STREAM', mediaStream }),
  setRemoteContentMediaStream: (mediaStream: MediaStream | null) =>
    dispatch({ type: 'SET_REMOTE_CONTENT_MEDIA_STREAM', mediaStream }),
  setMediaShareStream: (mediaStream: MediaStream | null) =>
    dispatch({ type: 'SET_MEDIA_SHARE_STREAM', mediaStream }),

  disableCamera: () => dispatch({ type: 'DISABLE_CAMERA' }),
  enableCamera: () => dispatch({ type: 'ENABLE_CAMERA' }),
  enableAudio: () => dispatch({ type: 'ENABLE_AUDIO' }),
  allowIncomingVideo: (allowed: boolean) => dispatch({ type: 'ALLOW_INCOMING_VIDEO', allowed }),
  toggleSpeaker: (force?: boolean) => dispatch({ type: 'TOGGLE_SPEAKER', force }),

  // The same action type as for media sharing below; the missing `options` tell a screen from the
  // rest.
  startScreenSharing: () => dispatch({ type: 'START_SCREEN_SHARING' }),
  /** Shows a second camera, or plays a media file, in place of a screen. */
  startMediaSharing: (options: MediaSharingOptions) => dispatch({ type: 'START_SCREEN_SHARING', options }),
  stopScreenSharing: () => dispatch({ type: 'STOP_SCREEN_SHARING' }),
  screenSharingUnsupported: () => dispatch({ type: 'SCREEN_SHARING_UNSUPPORTED' }),
  screenSharingPermissionDenied: () => dispatch({ type: 'SCREEN_SHARING_PERMISSION_DENIED' }),
  screenSharingFailed: () => dispatch({ type: 'SCREEN_SHARING_FAILED' }),
  screenSharingStarted: (
    type: 'SCREEN_SHARING_STARTED' | 'SECOND_CAMERA_SHARING_STARTED' = 'SCREEN_SHARING_STARTED',
  ) => dispatch({ type }),
  screenSharingStopped: () => dispatch({ type: 'SCREEN_SHARING_STOPPED' }),

  ...deviceFailures,

  /** The cameras to send together. Null brings the saved choice back. */
  setCameraDevices(devices: readonly CameraDevice[] | null): void {
    // A position without a known source gives undefined here, which counts as off.
    const isBroadcast = ({ position }: CameraDevice) =>
      VideoSourceStore.findByAttribute('position', position)?.broadcast === true;
    // This can take a selection away but not add one, and it copies the devices instead of
    // changing the caller's. An empty list stays an empty list, distinct from null.
    dispatch({
      type: 'SET_MULTI_CAMERA',
      devices:
        devices?.map((device) => ({ ...device, selected: device.selected && isBroadcast(device) })) ?? null,
    });
  },

  presentMediaFile(driveFile: PresentableFile): void {
    if (driveFile.isAVFile) dispatch({ type: 'PRESENT_MEDIA_FILE', driveFile });
    else Meeting.room.presentDocument(driveFile.id);
  },
  closePresentMediaControls: () => dispatch({ type: 'PRESENT_MEDIA_FILE', driveFile: null }),
};
