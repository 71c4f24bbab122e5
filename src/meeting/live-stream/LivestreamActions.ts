import type { ChannelParameters } from '@/core/channels';
import { RELEASE_TAG } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { Logger, sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { MediaHelpers } from '@/media';
import { ParticipantServerActions, type ReceivedParticipant } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { Site } from '@/session/site';
import { LivestreamChannel } from './LivestreamChannel';
import './LiveStreamStore';

const PING_MS = 10_000;
const LINKS = '/livestream/get_stream_preview_upload_links';

interface PreviewParameters {
  readonly participant_token: string | undefined;
  /** Seconds from one clip to the next. */
  readonly interval: number;
}
interface PreviewLinks {
  readonly image_upload_url: string;
  readonly video_upload_url: string;
  readonly duration: number;
  readonly [more: string]: unknown;
}

const receiveList = (list: unknown) =>
  void ParticipantServerActions.receiveParticipants(list as readonly ReceivedParticipant[]);

let ping: ReturnType<typeof setInterval> | undefined;
let preview: ReturnType<typeof setInterval> | undefined;
/** Tells a hand-over that has ended from the one that runs. */
let previews = 0;

const baseUrl = () => (Site.get('has_organizations') ? Organization.getDomainAppUrl() : Site.getDomainUrl());

/** Lays out for the recorder that films this page where its next clip goes. */
async function handOver({ participant_token, interval }: PreviewParameters): Promise<void> {
  const links = await RequestHelper.getJSON<PreviewLinks>(LINKS, { participant_token, interval });
  const { image_upload_url, video_upload_url, duration, ...more } = links;
  MediaHelpers.registerDebugHandle().dvr = {
    callback: {
      url: `${baseUrl()}/livestream/set_stream_preview_links`,
      method: 'POST',
      body: { participant_token, ...more },
    },
    duration,
    video_upload_url,
    image_upload_url,
  };
  Logger.info('>DVR<', 'clip');
}

/** What those who watch a stream tell the service, and what the recorder is told that makes it. */
export const LivestreamActions = {
  subscribe(parameters: ChannelParameters): void {
    LivestreamChannel.on('CHANNEL_DATA_RECEIVED', receiveList);
    LivestreamChannel.subscribe({
      ...parameters,
      app_version: RELEASE_TAG,
      release_date: import.meta.env?.VITE_RELEASE_DATE,
      api_version: LivestreamChannel.api_version,
    });
    clearInterval(ping);
    ping = setInterval(() => LivestreamChannel.perform('ping', {}, { within: PING_MS }), PING_MS);
  },
  unsubscribe(): void {
    LivestreamChannel.off('CHANNEL_DATA_RECEIVED', receiveList);
    clearInterval(ping);
    LivestreamChannel.unsubscribe();
  },

  /** Each answer takes the place of the one before. Without a first one there is nothing to go on with. */
  async startRecordStreamPreview(parameters: PreviewParameters): Promise<void> {
    previews += 1;
    const mine = previews;
    clearInterval(preview);
    try {
      await handOver(parameters);
      if (mine === previews)
        preview = setInterval(() => void handOver(parameters), parameters.interval * 1000);
    } catch (error) {
      sendError(LINKS, error);
    }
  },
  stopRecordStreamPreview(): void {
    previews += 1;
    clearInterval(preview);
  },

  volumeChange: (value: number) => dispatch({ type: 'LIVE_STREAM_VOLUME_CHANGE', value }),
  interceptChat: () => dispatch({ type: 'LIVE_STREAM_INTERCEPT_CHAT' }),
};
