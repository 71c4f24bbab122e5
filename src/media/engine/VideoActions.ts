import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Mutex } from '@/core/platform';
import { VideoServerActions } from '../actions/VideoServerActions';
import type { CameraDevice } from '../devices/CameraDevice';
import type { VirtualBackgroundSettings } from '../devices/devicePayloads';
import { type FeedEvents, Meeting } from '../MeetingLink';
import { VideoStore } from '../players/VideoStore';
import { Video } from './Video';

const cameraMutex = new Mutex('VideoActions#cam');
const micMutex = new Mutex('VideoActions#mic');
/** What the camera starts that still wait were asked for; the newest one counts. */
const cameraQueue: (readonly CameraDevice[] | null)[] = [];
/** Goes up with every switch-off: what was asked for before it doesn't start any more. */
let cameraStops = 0;

/** Says that there are no media to switch, when that is so. */
function isFailed(): boolean {
  const failed = VideoStore.isVideoConnectionFailed();
  if (failed) Meeting.room.showVideoFailed();
  return failed;
}

const feedListeners: { readonly [K in keyof FeedEvents]: (...message: FeedEvents[K]) => void } = {
  video_working: ({ participant_id }) => VideoServerActions.canSeeVideoFeed(participant_id),
  video_not_working: ({ participant_id }) => VideoServerActions.cannotSeeVideoFeed(participant_id),
  content_not_starting: ({ participant_id }) => VideoServerActions.cannotSeeContentFeed(participant_id),
};
const feedEvents = Object.keys(feedListeners) as (keyof FeedEvents)[];

/** How screens and other actions drive the media engine. */
export const VideoActions = {
  init: Video.init,
  stop: Video.stop,
  restart: Video.restart,
  pauseCamera: Video.pauseCamera,
  resumeCamera: Video.resumeCamera,
  toggleTranscription: Video.toggleTranscription,
  toggleBackgroundEffect: Video.toggleBackgroundEffect,
  hasTelephones: Video.hasTelephones,
  createMediaBridge: Video.createMediaBridge,
  /** Tells the engine whom the viewer sees: nobody else's video comes in. */
  selectParticipants: Video.selectParticipants,
  updateDevice: Video.updateDevice,
  hearOthers: Video.hearOthers,
  toggleNoiseSuppression: Video.toggleNoiseSuppression,

  toggleE2EE(enabled: boolean): void {
    Meeting.log.toggleE2EE(enabled);
    Video.toggleE2EE(enabled);
  },

  setVBSettings: (enabled: boolean, url?: string) => {
    const settings: VirtualBackgroundSettings = { enabled, url };
    dispatch({ type: 'SET_VIRTUAL_BACKGROUND_SETTINGS', settings });
  },
  setMirrorPreviewPreference: (enabled: boolean, persist = true) =>
    dispatch({ type: 'SET_MIRROR_PREVIEW_PREFERENCE', enabled, persist }),
  setNoiseSuppressionPreference: (enabled: boolean, persist = false) =>
    dispatch({ type: 'SET_NOISE_SUPPRESSION_PREFERENCE', enabled, persist }),
  setCameraMaxHeight(height: number): void {
    if (!Number.isInteger(height)) throw new Error('Invalid height, must be an integer');
    dispatch({ type: 'SET_CAMERA_MAX_HEIGHT', value: height });
  },

  /** Switches the camera on, or several at once. Of a burst of calls the last one counts. */
  async startCamera(devices: readonly CameraDevice[] | null = null): Promise<void> {
    if (isFailed()) return;
    cameraQueue.push(devices);
    const stops = cameraStops;
    await cameraMutex.run(async () => {
      const wanted = cameraQueue.shift();
      if (cameraQueue.length > 0 || stops !== cameraStops) {
        Logger.warn('StartCamera: skipped');
        return;
      }
      try {
        await Video.startMedia(wanted ?? true, false);
        if (Video.sharingVideo) Meeting.log.turnOnVideo();
      } catch (error) {
        Logger.warn('StartCamera', error);
      }
    });
  },
  async stopCamera(): Promise<void> {
    cameraStops += 1;
    await Video.stopCamera();
    Meeting.room.exitFullScreen();
    Meeting.log.turnOffVideo();
  },

  /** True when the microphone is sent afterwards: heard, or with `muted` ready to be. */
  async startAudio({ muted = false }: { readonly muted?: boolean } = {}): Promise<boolean> {
    if (isFailed()) return false;
    await micMutex.run(async () => {
      await Video.startMedia(false, true, { mutedMic: muted });
      // a microphone that had to be opened begins as muted as its participant still is
      if (!muted && !Video.sharingAudio && Video.hasMicrophone && Meeting.conference.canUnmute())
        await Video.startMedia(false, true);
    });
    return muted ? Video.hasMicrophone : Video.sharingAudio === true;
  },
  /** True when the microphone isn't heard any more. */
  async stopAudio(): Promise<boolean> {
    await micMutex.run(() => Video.stopMicrophone());
    return !Video.sharingAudio;
  },

  /** Shares a stream, or without one whatever the viewer picks. */
  async startScreenSharing(stream: MediaStream | null = null): Promise<void> {
    if (isFailed()) {
      for (const track of stream?.getTracks() ?? []) track.stop();
      return;
    }
    try {
      await Video.startScreenSharing(stream);
    } catch (error) {
      Meeting.log.screenSharingFailed(error);
      return;
    }
    Meeting.log.turnOnScreenSharing();
    Meeting.room.stopPresentations();
  },
  async stopScreenSharing(): Promise<void> {
    await Video.stopScreenSharing();
    Meeting.room.exitFullScreen();
    Meeting.log.turnOffScreenSharing();
  },

  /** Hears from the others whether the viewer's videos reach them. */
  subscribe(): void {
    for (const event of feedEvents) Meeting.feeds.on(event, feedListeners[event]);
  },
  unsubscribe(): void {
    for (const event of feedEvents) Meeting.feeds.off(event, feedListeners[event]);
  },
  videoWorking: (participantId: number) => Meeting.feeds.sendVideoWorkingMessage(participantId),
  videoNotWorking: (participantId: number) => Meeting.feeds.sendVideoNotWorkingMessage(participantId),
  contentNotStarting: (participantId: number) => Meeting.feeds.sendContentNotStartingMessage(participantId),

  /** The sound of all others, 0 to 1. */
  changeVolume: (volume: number) => dispatch({ type: 'VOLUME_CHANGE', volume }),
  /** The sound of one participant; `pan` from -1, left, to 1, right. */
  adjustAudio: (quenzoId: number, { volume, pan }: { volume?: number; pan?: number }) =>
    dispatch({ type: 'VOLUME_CHANGE', quenzoId, volume, pan }),
};
