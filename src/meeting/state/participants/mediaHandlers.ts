/*
 * Turns what the media engine and the other participants report into changes of the records in
 * `byId`. Handlers write to the draft `state`, and read `held()`, the state before the event,
 * where they search or compare. Tracks come and go through `setVideo` and `removeVideo`; a stalled
 * or resumed video goes through `setBuffering`, which adds the last still picture of that track.
 * Two things live outside the state: the pictures in `frames` and the counter `sharesBegun`.
 */
import { castDraft, type Draft } from 'immer';
import { MediaChannelType, VideoType } from '@/core/constants';
import type { Handlers, StoreEvents } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { HeldParticipant } from './mergeParticipant';
import type { ParticipantState } from './ParticipantReader';
import type { ParticipantVideoEntry, VideoTrack } from './ParticipantRecord';
import type { ParticipantEvents, ParticipantId, RemoteVideoChange } from './participantPayloads';

type State = Draft<ParticipantState>;
type Change = (record: Draft<HeldParticipant>) => void;

const VIDEO_TYPES = Object.values(VideoType);
const typeOf = (channel: MediaChannelType | undefined) =>
  channel === MediaChannelType.CONTENT ? VideoType.DESKTOP : VideoType.CAMERA;
/**
 * Two tracks that both lack an `ssrc` are the same only if they are one object; otherwise every
 * track without one would match every other.
 */
const isSameTrack = (a: VideoTrack | undefined, b: VideoTrack) =>
  a === b || (a?.ssrc !== undefined && a.ssrc === b.ssrc);
/**
 * A missing or empty label counts as a whole screen too, so not knowing gives the same answer as
 * sharing everything.
 */
const isWholeScreen = (label = '') => label === '' || label.startsWith('screen:');

/** The participant's record; one that hasn't arrived yet begins with what we are told here. */
function recordOf(state: State, id: ParticipantId): Draft<HeldParticipant> {
  state.byId[String(id)] ??= {};
  return state.byId[String(id)]!;
}

/**
 * Counts on across all participants, so that a later screen share gets a higher place than an
 * earlier one.
 */
let sharesBegun = 0;

function setVideo(state: State, id: ParticipantId, type: VideoType, entry: ParticipantVideoEntry): void {
  const record = recordOf(state, id);
  const isScreen = type === VideoType.DESKTOP && entry.track;
  // A screen that is set again keeps its place: if two shares got 1 and 2, buffering the first
  // leaves it at 1. After `removeVideo` the place is gone, and the next share gets 3. Cameras, and
  // screens without a track, get none.
  const place = isScreen && (record.video?.[type]?.place ?? ++sharesBegun);
  // The entry of this type is replaced as a whole, so `paused` or `frame` go unless the caller
  // hands them over; the video of the other type stays.
  record.video = { ...record.video, [type]: castDraft(place ? { ...entry, place } : entry) };
}

function removeVideo(record: Draft<HeldParticipant> | undefined, type: VideoType): void {
  if (!record?.video?.[type]) return;
  delete record.video[type];
  // No empty `video` object stays behind when the last video goes.
  if (Object.keys(record.video).length === 0) delete record.video;
}

const addRemote = (state: State, { participantId, track }: RemoteVideoChange) =>
  setVideo(state, participantId, track.videoType ?? VideoType.CAMERA, {
    id: String(participantId),
    track,
    buffering: Boolean(track.muted),
  });

function removeRemote(state: State, { participantId, track }: RemoteVideoChange): void {
  const record = state.byId[String(participantId)];
  // Looks for the track under each type rather than under `track.videoType`, which may already be
  // the new type when a track has changed from camera to screen.
  for (const type of VIDEO_TYPES)
    if (isSameTrack(record?.video?.[type]?.track as VideoTrack | undefined, track)) removeVideo(record, type);
}

/**
 * The videos of the participants, as the media engine tells of them, and what else belongs to a tile. `held` is
 * the state before: looking for the few records that change costs no drafts there.
 */
export function mediaHandlers(
  held: () => ParticipantState,
  ownId: () => number | undefined,
): Handlers<ParticipantState, ParticipantEvents & StoreEvents> {
  const changeWhere = (state: State, isMeant: (one: HeldParticipant) => unknown, change: Change) => {
    for (const [id, one] of Object.entries(held().byId)) if (isMeant(one)) change(state.byId[id]!);
  };
  /** Beside the state: they come every few seconds from everybody who is seen, and few are ever shown. */
  const frames = new WeakMap<VideoTrack, string>();
  // Does nothing if the video is in that state already; a missing entry counts as not buffering.
  // If a video that nobody has told of begins to buffer, an entry without a track is made for it.
  const setBuffering = (state: State, id: ParticipantId, type: VideoType, buffering: boolean) => {
    const entry = held().byId[String(id)]?.video?.[type];
    if (Boolean(entry?.buffering) === buffering) return;
    // The old picture is taken out first: it goes when the video flows again, and gives way to the
    // newest one when it stalls.
    const { frame: _, ...rest } = entry ?? {};
    const frame = buffering && entry?.track && frames.get(entry.track);
    setVideo(state, id, type, { ...rest, ...(frame && { frame }), buffering });
  };
  const unpin = (state: State) =>
    changeWhere(
      state,
      ({ pinned }) => pinned,
      (record) => delete record.pinned,
    );

  return {
    RECEIVE_LOCAL_VIDEO_TRACK: (state, { track }) => {
      const id = ownId();
      // Without an id of our own there is no record to put the track in, and it is dropped.
      if (id === undefined) return;
      const type = track.videoType ?? VideoType.CAMERA;
      setVideo(state, id, type, {
        id: String(id),
        buffering: false,
        track,
        msTrack: track.mediaTrack,
        ...(type === VideoType.DESKTOP && { isSharingWholeScreen: isWholeScreen(track.mediaTrack?.label) }),
      });
    },
    LOCAL_VIDEO_TRACK_STOPPED: (state, { channel }) => {
      removeVideo(state.byId[String(ownId())], typeOf(channel));
      // Who couldn't see the video that has stopped says nothing about the next one, so their mark
      // is taken back.
      changeWhere(
        state,
        ({ canSeeOurVideo }) => canSeeOurVideo === false,
        (record) => {
          record.canSeeOurVideo = true;
        },
      );
    },
    RECEIVE_REMOTE_VIDEO_TRACK: (state, { payloads }) => {
      for (const change of payloads) addRemote(state, change);
    },
    REMOTE_VIDEO_TRACK_STOPPED: (state, { payloads }) => {
      for (const change of payloads) removeRemote(state, change);
    },
    TRACK_VIDEOTYPE_CHANGED: (state, { payloads }) => {
      for (const change of payloads) {
        // Removal comes first: the added entry holds the same track, and removing afterwards would
        // take it out again.
        removeRemote(state, change);
        addRemote(state, change);
      }
    },
    VIDEO_MEDIA_TRACK_MUTED: (state, { participantId, channel }) =>
      setBuffering(state, participantId, typeOf(channel), true),
    VIDEO_MEDIA_TRACK_UNMUTED: (state, { participantId, channel }) =>
      setBuffering(state, participantId, typeOf(channel), false),
    VIDEO_RECEIVE_LAST_N: (state, { leaving, entering }) => {
      if (!Features.enabled('FEATURE_FLAG_MATCH_LAST_N')) return;
      for (const { id, videoType } of leaving) {
        const entry = state.byId[String(id)]?.video?.[videoType];
        if (entry?.track) entry.paused = true;
      }
      // Here a missing record or video is passed over; nothing is created just to take a mark
      // away.
      for (const { id, videoType } of entering) delete state.byId[String(id)]?.video?.[videoType]?.paused;
    },
    RECEIVE_MULTI_CAMERA: ({ byId }, { participantId, isMultiCamera }) => {
      const record = byId[String(participantId)];
      if (record) record.multiCamera = isMultiCamera;
    },
    GOT_ENCODED_VIDEO_FRAME: (_, { participantId, videoType, frame }) => {
      // The picture is filed under the track that is shown now, so a new track doesn't inherit it.
      // The state stays as it is: the picture enters when `setBuffering` next turns buffering on.
      const track = held().byId[String(participantId)]?.video?.[videoType]?.track;
      if (track) frames.set(track, frame);
    },
    BUFFER_VIDEO_FEEDS: (state) => {
      // Reads `held()` and skips types without a video, since `setBuffering` would make an entry
      // for them.
      for (const [id, { video = {} }] of Object.entries(held().byId))
        for (const type of VIDEO_TYPES) if (video[type]) setBuffering(state, id, type, true);
      // the call is put together anew, and everybody with it
      changeWhere(
        state,
        ({ isUnreachable }) => isUnreachable,
        (record) => delete record.isUnreachable,
      );
    },
    CAN_SEE_VIDEO_FEED: (state, { participantId }) => {
      recordOf(state, participantId).canSeeOurVideo = true;
    },
    CANNOT_SEE_VIDEO_FEED: (state, { participantId }) => {
      recordOf(state, participantId).canSeeOurVideo = false;
    },
    PIN_PARTICIPANT: (state, { participantId }) => {
      // Clearing every pin before setting one keeps at most one participant pinned.
      unpin(state);
      recordOf(state, participantId).pinned = true;
    },
    UNPIN_PARTICIPANT: (state, { participantId }) => {
      const record = held().byId[String(participantId)];
      // Unpinning somebody who is known but not pinned leaves the pin of another alone; for an
      // unknown id all pins are cleared.
      if (!record || record.pinned) unpin(state);
    },
    PARTICIPANT_E2EE_SUPPORTED: (state, { participantId, supported }) => {
      if (Features.enabled('FEATURE_FLAG_E2EE')) recordOf(state, participantId).e2ee_supported = supported;
    },
    PARTICIPANT_REACHABILITY: (state, { participantId, isReachable }) => {
      // Being reachable is the absence of the mark, so this creates no record, while the other
      // branch may.
      if (isReachable) delete state.byId[String(participantId)]?.isUnreachable;
      else recordOf(state, participantId).isUnreachable = true;
    },
    PARTICIPANT_E2EE_ENABLED: (state, { participantId, enabled }) => {
      recordOf(state, participantId).e2ee_enabled = enabled;
    },
    RECEIVE_PARTICIPANT_BLOCKED: (state, { participantId, blocked }) => {
      recordOf(state, participantId).blocked = blocked;
    },
    CURRENT_PARTICIPANT_JOINED_AGAIN: (state) => {
      state.joinedAgain = true;
    },
  };
}
