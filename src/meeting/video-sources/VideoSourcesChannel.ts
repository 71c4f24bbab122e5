import { CableChannel, type ChannelMessage } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { VideoSource } from '@/media';

interface AllSources extends ChannelMessage {
  readonly records: readonly VideoSource[];
}

/** Who chooses looks at the outcome: later it would surprise them. */
const PATIENCE_MS = 10_000;

/** Brings the places of the room's cameras, and which of them everybody sees. */
class VideoSources extends CableChannel<{ ALL: [AllSources] }> {
  constructor() {
    super('VideoSourcesChannel');
    this.on('ALL', ({ records }) => dispatch({ type: 'RECEIVE_VIDEO_SOURCES', sources: records }));
  }

  update(sources: readonly Pick<VideoSource, 'id' | 'broadcast'>[]): void {
    const video_sources = sources.map(({ id, broadcast }) => ({ id, broadcast }));
    this.perform('update', { video_sources }, { within: PATIENCE_MS });
  }
}

export const VideoSourcesChannel = new VideoSources();

let stopFollowing = () => {};

/** Hears of them while several cameras are sent from here. Without a token: no more. */
export function followVideoSources(participantToken: string | undefined): void {
  stopFollowing();
  let isHeard = false;
  const follow = () => {
    const isWanted = participantToken !== undefined && Features.enabled('FEATURE_FLAG_MULTI_CAMERA');
    if (isWanted === isHeard) return;
    isHeard = isWanted;
    if (isWanted) VideoSourcesChannel.subscribe({ participant_token: participantToken });
    else VideoSourcesChannel.unsubscribe();
  };
  const end = Features.listen('CHANGE', follow);
  stopFollowing = () => {
    end();
    if (isHeard) VideoSourcesChannel.unsubscribe();
  };
  follow();
}
