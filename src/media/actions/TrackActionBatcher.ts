import { type Action, dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import type { RemoteTrack } from '../conferencing';
import type { ChannelInfo } from './enginePayloads';

interface TrackChange extends ChannelInfo {
  readonly participantId: string;
  readonly track: RemoteTrack;
}
type AudioTrackAction = 'RECEIVE_REMOTE_AUDIO_TRACK' | 'REMOTE_AUDIO_TRACK_STOPPED';
export type VideoTrackAction =
  'RECEIVE_REMOTE_VIDEO_TRACK' | 'REMOTE_VIDEO_TRACK_STOPPED' | 'TRACK_VIDEOTYPE_CHANGED';
export type TrackAction = TrackChange & { readonly type: AudioTrackAction | VideoTrackAction };

const isVideo = (action: TrackAction): action is TrackAction & { type: VideoTrackAction } =>
  action.track.kind === 'video';

/** A burst goes out once it has been quiet for this long… */
const QUIET_MS = 200;
/** …or has lasted for this long: in a large meeting it may never be quiet. */
const LONGEST_MS = 1_000;

/** Many videos that come or go at once reach the stores as one action. Sound is never kept waiting. */
export class TrackActionBatcher {
  pendingTrackActions: (TrackAction & { type: VideoTrackAction })[] = [];
  #timer: ReturnType<typeof setTimeout> | undefined;
  #since = 0;

  dispatch(action: TrackAction): void {
    if (!isVideo(action)) {
      dispatch(action as Action<AudioTrackAction>);
      return;
    }
    if (this.pendingTrackActions.some(({ type }) => type !== action.type)) this.#send();
    if (this.pendingTrackActions.length === 0) this.#since = Date.now();
    this.pendingTrackActions.push(action);
    clearTimeout(this.#timer);
    const left = this.#since + LONGEST_MS - Date.now();
    this.#timer = setTimeout(() => this.#send(), Math.max(0, Math.min(QUIET_MS, left)));
  }

  #send(): void {
    clearTimeout(this.#timer);
    const payloads = this.pendingTrackActions;
    const [first] = payloads;
    if (!first) return;
    this.pendingTrackActions = [];
    Logger.debug('Dispatch', first.type, payloads);
    dispatch({ type: first.type, payloads } as Action<VideoTrackAction>);
  }
}
