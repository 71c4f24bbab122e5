import { Platform } from '@/core/platform';
import { TrackErrors } from '../constants';
import { libraryError } from '../errors';
import { log } from '../log';
import { mediaDevices } from '../mediaDevices';
import type { ConferencingError, LocalTrackOptions, MediaKind, StreamDescription } from '../types';
import { captureScreen } from './captureScreen';
import { LocalMediaTrack } from './LocalMediaTrack';

/**
 * Where the browser doesn't tell whether it asks, an answer this late means that it does. Firefox and Safari don't: a
 * device that was allowed until the page closes is still one to ask for there.
 */
const PROMPT_MS = 500;

/** Opens what is asked for: all of it, or nothing. */
export async function createLocalTracks(options: LocalTrackOptions): Promise<LocalMediaTrack[]> {
  const { devices } = options;
  const tracks: LocalMediaTrack[] = [];
  try {
    if (devices.includes('audio') || devices.includes('video')) tracks.push(...(await openDevices(options)));
    if (devices.includes('desktop')) tracks.push(...(await openScreen(options)));
    return tracks;
  } catch (error) {
    for (const track of tracks) track.dispose();
    throw error;
  }
}

export function createLocalTracksFromStreams(descriptions: readonly StreamDescription[]): LocalMediaTrack[] {
  return descriptions.map(
    ({ stream, mediaType: kind, videoType }) => new LocalMediaTrack({ stream, kind, videoType }),
  );
}

async function openDevices(options: LocalTrackOptions): Promise<LocalMediaTrack[]> {
  const { devices, cameraId, microphoneId, constraints } = options;
  const audio = devices.includes('audio') && {
    ...SPEECH,
    ...constraints?.audio,
    ...exactly(microphoneId),
  };
  const video = devices.includes('video') && { ...constraints?.video, ...exactly(cameraId) };
  const stream =
    (await adjust(options.opened, audio || video || {})) ??
    (await announcingPrompt(options, () => openStream({ audio, video })));
  return stream.getTracks().map((track) => {
    const kind = track.kind as MediaKind;
    const reopen =
      kind === 'video' ? (asked: MediaTrackConstraints) => openStream({ video: asked }) : undefined;
    return new LocalMediaTrack({ stream: new MediaStream([track]), kind, reopen });
  });
}

const SPEECH: MediaTrackConstraints = {
  echoCancellation: true,
  noiseSuppression: true,
  autoGainControl: true,
  channelCount: { ideal: 1 },
};

const exactly = (deviceId: string | null | undefined) => (deviceId ? { deviceId: { exact: deviceId } } : {});

/** Makes an open device what it would be if it were opened now. Gives nothing, and closes it, where it can't be that. */
async function adjust(
  track: MediaStreamTrack | undefined,
  constraints: MediaTrackConstraints,
): Promise<MediaStream | undefined> {
  if (!track) return undefined;
  // an open microphone may keep its two channels, however it is asked
  const isMono = () => (track.getSettings().channelCount ?? 1) === 1;
  const { height } = constraints as { height?: ConstrainULongRange };
  const hasItsSize = track.getSettings().height === height?.ideal;
  try {
    const adjusted = track.applyConstraints(constraints);
    // Browsers take their time even where nothing changes. The finer points are there before anybody is connected.
    if (isMono() && hasItsSize) adjusted.catch((error) => log.info('an open device stays as it is', error));
    else await adjusted;
    if (track.readyState === 'live' && isMono()) return new MediaStream([track]);
  } catch (error) {
    log.info('an open device is opened again', error);
  }
  track.stop();
  return undefined;
}

async function openStream(constraints: MediaStreamConstraints): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia(constraints);
  } catch (error) {
    if ((error as { constraint?: string }).constraint !== 'deviceId')
      throw deviceError(error as DOMException);
    // a saved device isn't there any more: another one is better than none
    const present = new Set(
      (await navigator.mediaDevices.enumerateDevices()).map(({ deviceId }) => deviceId),
    );
    const audio = withoutMissing(constraints.audio, present);
    const video = withoutMissing(constraints.video, present);
    if (audio === constraints.audio && video === constraints.video) throw deviceError(error as DOMException);
    return openStream({ audio, video });
  }
}

function withoutMissing(asked: MediaStreamConstraints['audio'], present: ReadonlySet<string>) {
  if (typeof asked !== 'object' || !asked.deviceId) return asked;
  const { deviceId, ...rest } = asked;
  return present.has((deviceId as { exact: string }).exact) ? asked : rest;
}

function deviceError(error: DOMException): ConferencingError {
  const names: Record<string, string> = {
    NotAllowedError: TrackErrors.PERMISSION_DENIED,
    SecurityError: TrackErrors.PERMISSION_DENIED,
    NotFoundError: TrackErrors.NOT_FOUND,
    OverconstrainedError: TrackErrors.CONSTRAINT_FAILED,
  };
  return libraryError(names[error.name] ?? TrackErrors.GENERAL, error.message, error);
}

async function openScreen({ desktopSharingFrameRate }: LocalTrackOptions): Promise<LocalMediaTrack[]> {
  const stream = await captureScreen(desktopSharingFrameRate);
  return stream.getTracks().map((track) => {
    const kind = track.kind as MediaKind;
    // letters must stay sharp, movement may suffer
    if (kind === 'video') track.contentHint = 'detail';
    return new LocalMediaTrack({ stream: new MediaStream([track]), kind, videoType: 'desktop' });
  });
}

/** Tells that the browser asks the person, for as long as it does. */
async function announcingPrompt(
  { announcePermissionPrompt, devices }: LocalTrackOptions,
  open: () => Promise<MediaStream>,
): Promise<MediaStream> {
  if (!announcePermissionPrompt) return open();
  const announce = () => mediaDevices.emit('mediaDevices.permissionPromptShown');
  let late: ReturnType<typeof setTimeout> | undefined;
  try {
    const names = { audio: 'microphone', video: 'camera' } as Record<string, PermissionName>;
    const states = await Promise.all(
      devices.flatMap((kind) => (names[kind] ? navigator.permissions.query({ name: names[kind] }) : [])),
    );
    if (states.some(({ state }) => state === 'prompt')) {
      if (['gecko', 'webkit'].includes(Platform.engine() ?? '')) late = setTimeout(announce, PROMPT_MS);
      else announce();
    }
  } catch {
    late = setTimeout(announce, PROMPT_MS);
  }
  try {
    return await open();
  } finally {
    clearTimeout(late);
  }
}
