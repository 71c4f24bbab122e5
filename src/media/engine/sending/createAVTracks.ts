import { MediaKind, TrackFlag, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { type ConferencingError, conferencingLibrary, type LocalTrack } from '../../conferencing';
import { AudioInputStore } from '../../devices/AudioInputStore';
import { DoorDevices } from '../../devices/DoorDevices';
import type { VirtualBackgroundSettings } from '../../devices/devicePayloads';
import { MediaDevices } from '../../devices/MediaDevices';
import { handleUserMediaError } from '../../devices/userMediaErrors';
import { VideoInputStore } from '../../devices/VideoInputStore';
import { Meeting } from '../../MeetingLink';
import type { VideoConference } from '../conference/VideoConference';
import { VideoConfiguration } from '../VideoConfiguration';
import { reportVideoError } from '../VideoHelpers';
import { hasBackground, putBackground, removeBackground, tellWithoutBackground } from './background';
import { disposeTracks } from './disposeTracks';
import type { Wishes } from './LocalMedia';
import { mapTrackErrorName } from './mapTrackErrorName';

type Device = 'audio' | 'video';

interface Request extends Wishes {
  readonly video: boolean;
  readonly audio: boolean;
  /** The conference that the tracks are for, as it is when they are there. */
  conference(): VideoConference | undefined;
}

/** Opens camera and microphone as the viewer likes them, and puts them into the call. Tells the viewer what failed. */
export async function createAVTracks(request: Request): Promise<void> {
  const devices: Device[] = [];
  if (request.video) devices.push('video');
  if (request.audio) devices.push('audio');
  if (devices.length === 0) {
    Logger.warn('AVTracks', 'No Device');
    return;
  }
  let tracks: LocalTrack[] = [];
  try {
    // whatever becomes of it, the browser doesn't ask any more: a background may still take its time
    tracks = await openTracks(devices).finally(VideoServerActions.userMediaRequestDone);
    // The camera's light must not stay on for a call that is over, or for a camera that was switched off.
    const late = tracks.filter(({ kind }) => !request.isWanted(kind) || !request.conference());
    await disposeTracks(...late).catch((error) => reportVideoError('AVTracks', error));
    tracks = tracks.filter((track) => !late.includes(track));
    await publish(tracks, request);
    Logger.info('Switching done.');
  } catch (error) {
    reportVideoError('AVTracks', error);
    const unused = tracks.filter(({ conference }) => !conference);
    await disposeTracks(...unused).catch(() => undefined);
  }
}

const preferredId = {
  video: () => VideoInputStore.getPreferredDevice()?.deviceId,
  audio: () => AudioInputStore.getPreferredDevice()?.deviceId,
};

/** All that was asked for, or what of it there is. */
async function openTracks(devices: readonly Device[]): Promise<LocalTrack[]> {
  const height = VideoInputStore.getCameraMaxHeight();
  const ratio = VideoInputStore.getCameraRatio();
  VideoConfiguration.tracks.constraints.video.height = { ideal: height };
  const constraints = structuredClone(VideoConfiguration.tracks.constraints) as {
    video: MediaTrackConstraints;
  };
  if (ratio) constraints.video.aspectRatio = ratio;
  Object.assign(constraints.video, MediaDevices.widthFor(height, ratio || undefined));

  const open = async (wanted: readonly Device[], opened?: MediaStreamTrack): Promise<LocalTrack[]> => {
    // there one request for both fails where two succeed
    if (wanted.length > 1 && Platform.isIosBrowser()) throw new Error('One device at a time');
    const library = conferencingLibrary();
    if (!library) throw new Error('There is no conferencing library.');
    return library.createLocalTracks({
      devices: wanted,
      cameraId: preferredId.video(),
      microphoneId: preferredId.audio(),
      constraints,
      opened,
      announcePermissionPrompt: true,
    });
  };

  const opened = new Map(devices.map((device) => [device, DoorDevices.take(device, preferredId[device]())]));
  const isNew = devices.every((device) => !opened.get(device));
  if (isNew && devices.length > 1)
    try {
      return await open(devices);
    } catch (error) {
      Logger.info('createLocalTracks', 'one by one', error);
    }
  const errors: Partial<Record<Device, unknown>> = {};
  const tracks = await Promise.all(
    devices.map(async (device) => {
      try {
        return (await open([device], opened.get(device)))[0];
      } catch (error) {
        errors[device] = error;
        return undefined;
      }
    }),
  );
  // one explanation at a time; without a camera the picture is missed first
  if (errors.video)
    handleUserMediaError(mapTrackErrorName(errors.video as ConferencingError), { video: true });
  else if (errors.audio)
    handleUserMediaError(mapTrackErrorName(errors.audio as ConferencingError), { audio: true });
  return tracks.filter((track) => track !== undefined);
}

async function publish(opened: readonly LocalTrack[], request: Request): Promise<void> {
  let tracks = opened;
  const camera = tracks.find((track) => track.videoType === VideoType.CAMERA);
  const microphone = tracks.find(({ kind }) => kind === MediaKind.AUDIO);
  if (tracks.length > 0) {
    const stream = new MediaStream(tracks.map(({ mediaTrack }) => mediaTrack));
    if (stream.active) void MediaDevices.updateDeviceList(stream);
  }
  if (camera && !(await dress(camera))) {
    tracks = tracks.filter((track) => track !== camera);
    await disposeTracks(camera);
  }
  const background = VideoInputStore.getVBSettings();
  if (microphone && !microphone.muted && (request.isMuted() || mustJoinMuted())) await microphone.mute();

  const target = request.conference();
  if (!target) return disposeTracks(...tracks);
  if (tracks.length > 0) await target.local.addLocalTracks(tracks, request);
  // chosen while the camera went in: until then the choice is only kept
  if (camera && camera === target.local.localVideoTrack && background !== VideoInputStore.getVBSettings())
    if (!(await dress(camera))) await target.local.useVideoStream();
  if (microphone) void target.effects.toggleNoiseSuppression(AudioInputStore.getNoiseSuppressionPreference());
  const { localVideoTrack, localAudioTrack, camMediaStreamTrack, micMediaStreamTrack } = target.local;
  if (localVideoTrack?.videoType === VideoType.CAMERA) VideoInputStore.syncActiveDevice(camMediaStreamTrack);
  if (localAudioTrack) AudioInputStore.syncActiveDevice(micMediaStreamTrack);
}

/** Puts the chosen background behind the viewer. False: it can't be had, and nobody may see the real room. */
async function dress(camera: LocalTrack): Promise<boolean> {
  camera.deviceId ||= camera.mediaTrack.getCapabilities?.().deviceId;
  if (VideoInputStore.getCameraRatio())
    Object.assign(camera.mediaTrack, { [TrackFlag.ORIGINAL_ASPECT_RATIO]: true });
  try {
    await VideoInputStore.whenRead;
    let settings: VirtualBackgroundSettings | undefined;
    // another one may be chosen while this one loads
    while (settings !== VideoInputStore.getVBSettings()) {
      settings = VideoInputStore.getVBSettings();
      if (settings?.enabled) await putBackground(camera, settings.url);
      else if (hasBackground(camera)) await removeBackground(camera);
    }
    return true;
  } catch (error) {
    tellWithoutBackground(error);
    return false;
  }
}

/** Whoever is muted in the meeting, or may not speak there, comes with a muted microphone. */
function mustJoinMuted(): boolean {
  const { conference, participants } = Meeting;
  if (participants.isCurrentOnCall()) return !conference.canUnmute() || participants.isCurrentMuted();
  return !conference.isModerator() && (conference.isMuted() || conference.isSoftMuted());
}
