import { omit } from 'es-toolkit';
import { castDraft } from 'immer';
import { type QualityLevel, VideoType } from '@/core/constants';
import type { AudioConnectionStats, VideoConnectionStats } from '@/media';
import { InCallStore, ParticipantStore } from '@/meeting/state';
import { follow, type Tracking, UNKNOWN } from './levelOf';

/** The latest figures about one participant. Newer ones take the place of those that they bring. */
export interface ParticipantMediaStats {
  /** The figures of the viewer's own sound. */
  readonly audioStats?: AudioConnectionStats;
  readonly videoStats?: VideoConnectionStats;
  readonly screenSharingStats?: VideoConnectionStats;
  /** The viewer hears gaps. */
  readonly poorPhoneQuality?: boolean;
  readonly tracking?: Tracking;
  /** Over the last ten seconds or so, in per cent: single figures leap. */
  readonly usualLoss?: Loss;
}
type Loss = NonNullable<VideoConnectionStats['packetLoss']>;

const NEWEST_COUNTS = 0.3;
function smooth(before: Loss | undefined, now: Loss | undefined): Loss | undefined {
  if (!before || !now) return now ?? before;
  const between = (from: number, to: number) => from + NEWEST_COUNTS * (to - from);
  return {
    upload: between(before.upload, now.upload),
    download: between(before.download, now.download),
  };
}

interface StatsState {
  readonly byId: Readonly<Record<string, ParticipantMediaStats>>;
}

const NONE: ParticipantMediaStats = {};

/** What a picture looks like where it arrives: everybody says it of the pictures that they get. */
const OF_PICTURES = ['resolution', 'framerate', 'codec', 'jitter', 'channel'] as const;

/** How well everybody is connected, and the figures behind it. */
class MediaStats extends InCallStore<StatsState> {
  #changeOwn(state: { byId: Record<string, ParticipantMediaStats> }, more: ParticipantMediaStats): void {
    this.waitFor(ParticipantStore);
    const id = ParticipantStore.getCurrent()?.id;
    if (id !== undefined) state.byId[id] = { ...state.byId[id], ...more };
  }

  protected override handlers = this.handle({
    RECEIVE_AUDIO_CONNECTION_STATS: (state, { stats }) => {
      this.#changeOwn(state, { audioStats: stats });
    },
    PHONE_POOR_QUALITY: (state) => this.#changeOwn(state, { poorPhoneQuality: true }),
    PHONE_GOOD_QUALITY: (state) => this.#changeOwn(state, { poorPhoneQuality: false }),
    VIDEO_CONNECTION_ERROR: (state) => this.#changeOwn(state, { videoStats: undefined, tracking: undefined }),
    SCREEN_SHARING_STOPPED: (state) => this.#changeOwn(state, { screenSharingStats: undefined }),
    REMOTE_VIDEO_TRACK_STOPPED: (state, { payloads }) => {
      if (payloads.some(({ track }) => track.videoType === VideoType.DESKTOP))
        this.#changeOwn(state, { screenSharingStats: undefined });
    },
    RECEIVE_SCREEN_SHARING_STATS: ({ byId }, { stats, participantID }) => {
      byId[participantID] = {
        ...byId[participantID],
        screenSharingStats: { ...byId[participantID]?.screenSharingStats, ...stats },
      };
    },
    RECEIVE_VIDEO_CONNECTION_STATS: ({ byId }, { stats, current }) => {
      for (const [id, received] of Object.entries(stats)) {
        const { quality } = received;
        // others report of their own connection; what they get of a third one's picture is their affair
        if (!current && quality === undefined) continue;
        const before = byId[id];
        byId[id] = castDraft({
          ...before,
          videoStats: { ...before?.videoStats, ...(current ? received : omit(received, [...OF_PICTURES])) },
          ...(quality !== undefined && {
            tracking: follow(before?.tracking ?? UNKNOWN, quality),
            usualLoss: smooth(before?.usualLoss, received.packetLoss),
          }),
        });
      }
    },
  });

  get = (participantId: number): ParticipantMediaStats => this.state.byId[participantId] ?? NONE;
  /** Nothing until enough was measured. */
  getLevel = (participantId: number): QualityLevel | undefined => this.get(participantId).tracking?.level;
}

export const MediaStatsStore = new MediaStats({ byId: {} });
