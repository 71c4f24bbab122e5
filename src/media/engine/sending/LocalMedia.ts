import { debounce } from 'es-toolkit';
import { MediaKind, type TrackFlag, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Mutex, NativeShellHelpers } from '@/core/platform';
import { MediaActions } from '../../actions/MediaActions';
import { VideoServerActions } from '../../actions/VideoServerActions';
import type { LocalTrack } from '../../conferencing';
import { applyAspectRatio } from '../../devices/pictures';
import { VideoInputStore } from '../../devices/VideoInputStore';
import { Meeting } from '../../MeetingLink';
import { Phone } from '../../phone/Phone';
import { PhoneActions } from '../../phone/PhoneActions';
import { ConferencePropertyKey } from '../conference/ConferencePropertyKey';
import type { ConferenceStay } from '../conference/ConferenceStay';
import type { SwitchedOff } from '../EngineOptions';
import { reportVideoError } from '../VideoHelpers';
import { disposeTracks } from './disposeTracks';
import { followLocalTrack } from './followLocalTrack';

const { MULTI_CAMERA, SOURCE_PARTICIPANT_ID } = ConferencePropertyKey;

/**
 * Tells the service that the viewer takes part. One for the page. Nobody's media reach them before that, so the first
 * word goes out at once. Of a burst after it the last word counts, and the microphone as it is then: whoever has just
 * muted themselves must not be opened again by it, nor the other way round.
 */
const announceJoin = debounce(
  (audio: boolean, isHeard: () => boolean) => Meeting.actions.joinConference(audio, !isHeard()),
  500,
  { edges: ['leading', 'trailing'] },
);

/** What the viewer wants by now of devices that open. Asked last, right before their tracks go in. */
export interface Wishes {
  /** Whether the device is still wanted: it may have been switched off since. */
  isWanted(kind: MediaKind): boolean;
  /** Whether the microphone is to begin muted. */
  isMuted(): boolean;
}
const AS_THEY_ARE: Wishes = { isWanted: () => true, isMuted: () => false };

type Flags = Partial<Record<TrackFlag, unknown>>;
/** What the maker of a track has noted on it. */
export const flagsOf = (track: LocalTrack | undefined): Flags =>
  (track?.mediaTrack as unknown as Flags | undefined) ?? {};

interface Owner extends ConferenceStay {
  /** The viewer takes part in the meeting's audio by computer. */
  connectAudio: boolean;
  readonly isVideoRecorder: boolean;
}

/** What this conference sends: one sound and one picture at most. It owns both, and releases them. */
export class LocalMedia {
  readonly #owner: Owner;
  readonly #mutex = new Mutex('track');
  #isPreparing = false;
  localAudioTrack: LocalTrack | undefined;
  localVideoTrack: LocalTrack | undefined;
  /** A camera that nobody sees until the work on its picture is done. */
  #withheld: LocalTrack | undefined;

  constructor(owner: Owner) {
    this.#owner = owner;
  }

  getLocalTracks = (): LocalTrack[] =>
    [this.localAudioTrack, this.localVideoTrack].filter((track) => track !== undefined);

  isSharingVideo = () => this.localVideoTrack !== undefined && !this.localVideoTrack.muted;
  isSharingMulticam = () => this.isSharingVideo() && Boolean(flagsOf(this.localVideoTrack).multiCamera);
  isSharingAudio = () => this.hasMicAudio() && !this.localAudioTrack?.muted;
  isSharingScreen = () => this.localVideoTrack?.videoType === VideoType.DESKTOP;
  /** A second camera or the like, in place of a screen. */
  isMediaStream = () => flagsOf(this.localVideoTrack).sourceMedia instanceof MediaStream;
  /** A film, or what an Android phone shows: this page draws it, and ends that as soon as nobody gets it. */
  isDrawnHere = () =>
    NativeShellHelpers.hasAndroidScreenshare() ||
    (flagsOf(this.localVideoTrack).sourceMedia !== undefined && !this.isMediaStream());
  hasMicAudio = () => this.micMediaStreamTrack?.readyState === 'live';

  /** The camera's own track, before any effect. */
  get camMediaStreamTrack(): MediaStreamTrack | undefined {
    const track = this.localVideoTrack;
    if (track?.videoType !== VideoType.CAMERA) return undefined;
    return track.hasEffect ? track.originalStream.getVideoTracks()[0] : track.mediaTrack;
  }
  get micMediaStreamTrack(): MediaStreamTrack | undefined {
    const track = this.localAudioTrack;
    return track?.hasEffect ? track.originalStream.getAudioTracks()[0] : track?.mediaTrack;
  }

  async muteMic(): Promise<boolean> {
    const track = this.localAudioTrack;
    if (!track || !this.hasMicAudio()) return false;
    if (track.muted) return true;
    Logger.info('Mic mute');
    return track.mute().then(
      () => true,
      () => false,
    );
  }

  /** False when there is no microphone to unmute: it must be opened anew. */
  async unmuteMic(): Promise<boolean> {
    const track = this.localAudioTrack;
    if (!track || !this.hasMicAudio()) return false;
    if (!track.muted) return true;
    Logger.info('Mic unmute');
    try {
      await track.unmute();
      if (this.#owner.conference?.startAudioMuted) await this.useAudioStream(track);
      return true;
    } catch {
      return false;
    }
  }

  useAudioStream = (next?: LocalTrack, { isMuted } = AS_THEY_ARE): Promise<void> =>
    this.#mutex.run(async () => {
      const { conference } = this.#owner;
      if (!conference) return disposeTracks(next).catch(() => undefined);
      const before = this.localAudioTrack;
      // who was muted stays so with another microphone; one that is gone says nothing any more
      if (before?.muted && this.hasMicAudio() && next && !next.muted)
        await next.mute().catch(() => undefined);
      if (before && conference.startAudioMuted) {
        conference.startAudioMuted = false;
        conference.noteTrackRemoved(before);
      }
      this.localAudioTrack = await this.#replace(before, next);
      if (!this.localAudioTrack) return;
      // while it went in, there was nothing yet that could be muted
      if (next && !next.muted && isMuted()) await next.mute().catch(() => undefined);
      Logger.info('_useAudioStream', this.localAudioTrack.label);
      if (this.hasMicAudio()) followLocalTrack(this.#owner, this, this.localAudioTrack);
      VideoServerActions.receivedLocalAudioTrack(this.localAudioTrack, this.#owner.channelInfo);
    });

  useVideoStream = (next?: LocalTrack, { isWanted } = AS_THEY_ARE): Promise<void> =>
    this.#mutex.run(async () => {
      const { conference, channelInfo, isContentChannel, participantId } = this.#owner;
      const withheld = this.#withheld;
      this.#withheld = undefined;
      // switched off meanwhile, or another one takes its place
      if (withheld !== next) await disposeTracks(withheld).catch(() => undefined);
      if (!conference || (next && !isWanted('video'))) return disposeTracks(next).catch(() => undefined);
      this.localVideoTrack = await this.#replace(this.localVideoTrack, next);
      const isMultiCamera = Boolean(flagsOf(this.localVideoTrack).multiCamera);
      if (!isContentChannel && this.#owner.updateLocalProperty(MULTI_CAMERA, isMultiCamera))
        VideoServerActions.receiveMultiCamera(participantId!, isMultiCamera);
      if (!this.localVideoTrack) return VideoServerActions.localVideoTrackStopped(channelInfo);
      Logger.info('_useVideoStream', this.localVideoTrack.label);
      followLocalTrack(this.#owner, this, this.localVideoTrack);
      VideoServerActions.receivedLocalVideoTrack(this.localVideoTrack, channelInfo);
    });

  /** Takes the camera out of the call, and puts it back when the work on its picture is done. */
  async withhold(camera: LocalTrack, work: () => Promise<void>): Promise<void> {
    await this.#mutex.run(async () => {
      if (this.localVideoTrack !== camera) throw new Error('The camera was switched off.');
      this.#withheld = camera;
      this.localVideoTrack = undefined;
      VideoServerActions.localVideoTrackStopped(this.#owner.channelInfo);
      await this.#owner.conference?.replaceTrack(camera, undefined);
    });
    await work();
    if (this.#withheld === camera) await this.useVideoStream(camera);
  }

  async addLocalTracks(tracks: readonly LocalTrack[], wishes = AS_THEY_ARE): Promise<void> {
    const wasSharingScreen = this.isSharingScreen();
    await Promise.all(
      tracks.map((track) =>
        track.kind === MediaKind.AUDIO
          ? this.#addAudio(track, wishes)
          : this.#addVideo(track, wishes, wasSharingScreen),
      ),
    );
    if (this.isSharingScreen()) this.#announceScreen();
    const microphone = tracks.find(({ kind }) => kind === MediaKind.AUDIO);
    if (this.#owner.isContentChannel || !microphone || !this.hasMicAudio()) return;
    if (this.#isPreparing && !Phone.isJoiningCall()) return;
    this.connectAudio();
  }

  /** The viewer takes part in the audio from now on. That needs no microphone. */
  connectAudio(): void {
    this.#owner.connectAudio = true;
    if (Phone.isOnCall()) return;
    // while the join is under way, it is announced once with everything that is sent
    if (!this.#isPreparing) announceJoin(true, this.isSharingAudio);
    PhoneActions.phoneCallAccepted();
  }

  /** Opens what the join asks for and puts it into the conference, before that is joined. */
  async prepare(autoStartMic: boolean, autoStartCamera: boolean, since?: SwitchedOff): Promise<void> {
    const owner = this.#owner;
    await this.#takeGivenVideo();
    const wantsCamera = !this.localVideoTrack && autoStartCamera;
    // who has a background is heard before that is loaded
    const isDressed = wantsCamera && VideoInputStore.getVBSettings()?.enabled === true;
    const wantsMic =
      !owner.isContentChannel && owner.connectAudio && !this.localAudioTrack && !owner.isVideoRecorder;
    this.#isPreparing = true;
    try {
      if ((wantsCamera && !isDressed) || wantsMic)
        await owner.api.startMedia(wantsCamera && !isDressed, wantsMic, { mutedMic: !autoStartMic, since });
    } finally {
      this.#isPreparing = false;
    }
    if (isDressed)
      owner.api.startMedia(true, false, { since }).catch((error) => reportVideoError('startMedia', error));
    if (!owner.conference) return;
    if (!owner.isContentChannel) {
      // whoever has called the audio off meanwhile comes in without it, and can still connect it later
      if (owner.connectAudio && !Phone.isJoiningCall() && !Phone.isOnCall()) {
        owner.connectAudio = false;
        PhoneActions.phoneConnected();
        await this.useAudioStream();
      }
      announceJoin(owner.connectAudio, this.isSharingAudio);
      if (owner.connectAudio) PhoneActions.phoneCallAccepted();
    }
    for (const track of this.getLocalTracks())
      if (!track.conference)
        await owner.conference.addTrack(track).catch((error) => reportVideoError('CONFERENCE_TRACK', error));
  }

  /** Ends everything, devices included. */
  async cleanup(): Promise<void> {
    const tracks = [...this.getLocalTracks(), this.#withheld];
    this.localAudioTrack = undefined;
    this.localVideoTrack = undefined;
    this.#withheld = undefined;
    await disposeTracks(...tracks).catch(() => undefined);
  }

  cancelAnnouncement = (): void => announceJoin.cancel();

  async #takeGivenVideo(): Promise<void> {
    const track = this.localVideoTrack;
    if (!track || track.conference) return;
    if (track.muted) {
      this.localVideoTrack = undefined;
      await disposeTracks(track).catch(() => undefined);
      return;
    }
    followLocalTrack(this.#owner, this, track);
    VideoServerActions.receivedLocalVideoTrack(track, this.#owner.channelInfo);
    if (this.isSharingScreen()) this.#announceScreen();
  }

  async #addAudio(track: LocalTrack, wishes: Wishes): Promise<void> {
    this.#mark(track);
    // a shared screen's sound goes in with the join
    if (this.#owner.isContentChannel) await disposeTracks(track);
    else await this.useAudioStream(track, wishes);
  }

  async #addVideo(track: LocalTrack, wishes: Wishes, wasSharingScreen: boolean): Promise<void> {
    this.#mark(track);
    await widen(track);
    await this.useVideoStream(track, wishes);
    if (wasSharingScreen) MediaActions.screenSharingStopped();
  }

  #mark(track: LocalTrack): void {
    const owner = this.#owner.conference?.getLocalProperty(SOURCE_PARTICIPANT_ID);
    track[SOURCE_PARTICIPANT_ID] = owner ? String(owner) : undefined;
  }

  #announceScreen(): void {
    if (this.isMediaStream()) MediaActions.screenSharingStarted('SECOND_CAMERA_SHARING_STARTED');
    else MediaActions.screenSharingStarted();
  }

  /** Gives what is sent afterwards: the new track, or nothing when it couldn't be put in. */
  async #replace(
    before: LocalTrack | undefined,
    next: LocalTrack | undefined,
  ): Promise<LocalTrack | undefined> {
    const label = `replace_${(before ?? next)?.kind}_track`;
    const isSame = before === next;
    let result = next;
    try {
      if (before || next) await this.#owner.conference?.replaceTrack(isSame ? undefined : before, next);
    } catch (error) {
      reportVideoError(label, error);
      result = undefined;
      if (!isSame) await disposeTracks(next).catch(() => undefined);
    }
    if (!isSame) await disposeTracks(before).catch((error) => reportVideoError([label, 'dispose'], error));
    return result;
  }
}

/** Cameras with a squarish picture are asked for a wide one. */
async function widen(track: LocalTrack): Promise<void> {
  // what is sent may be drawn from it
  const [mediaTrack] = track.originalStream.getVideoTracks();
  if (track.videoType !== VideoType.CAMERA || !mediaTrack) return;
  if ((mediaTrack as unknown as Flags).originalAR) return;
  const { width, height } = mediaTrack.getSettings?.() ?? {};
  if (!width || !height || width / height <= 1 || width / height >= 1.6) return;
  Logger.info(`Switch ${width}x${height} to 16:9`);
  await applyAspectRatio(mediaTrack, { targetHeight: height });
}
