import { dispatch } from '@/core/dispatcher';
import { Logger, sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { Meeting } from '../MeetingLink';
import { Phone } from '../phone/Phone';
import { PhoneActions } from '../phone/PhoneActions';
import type { MediaConfiguration } from '../phone/phonePayloads';
import { VideoStore } from '../players/VideoStore';
import { chooseRegion, probeRegion } from './chooseRegion';
import { Video } from './Video';
import { VideoConfiguration } from './VideoConfiguration';

interface Client {
  readonly conferenceParticipantId: number;
  readonly isVideoRecorder: boolean;
}

const RETRY_ON = [500, 502, 503, 504];

async function requestConfig({
  conferenceParticipantId,
  isVideoRecorder,
}: Client): Promise<MediaConfiguration> {
  // the whole room waits for both answers: they are asked for together
  const probe = probeRegion();
  const config = await RequestHelper.getJSON<MediaConfiguration>(
    '/config/web_phone',
    {
      _: Date.now(),
      participant_id: conferenceParticipantId,
      type: isVideoRecorder ? 'recorder' : 'caller',
      room_id: Video.getRoom(),
    },
    undefined,
    { retryOn: RETRY_ON },
  );
  const { video } = config;
  const r53 = await probe;
  const region = chooseRegion(video?.deploymentInfo?.userRegion, r53);
  const latency = { cached: false, r53, region };
  Logger.debug('MEDIA_CONFIG', latency);
  Meeting.log.saveMediaLatency(latency);
  return video
    ? { ...config, video: { ...video, deploymentInfo: { ...video.deploymentInfo, userRegion: region } } }
    : config;
}

let latest = 0;
let asked: Client | undefined;

/** Finds out how the meeting's media are reached, and says where the viewer's audio stands. */
export const MediaConfigActions = {
  /** Ends with RECEIVE_PHONE_CONFIG, after a failure too: the room opens, and the engine says what is wrong. */
  async fetchConfig(client: Client): Promise<void> {
    asked = client;
    latest += 1;
    const own = latest;
    const config = await requestConfig(client).catch((error): MediaConfiguration => {
      sendError('MEDIA_CONFIG', error);
      return {};
    });
    if (own === latest) PhoneActions.receiveConfig(config);
  },
  /** Whoever waited to be let in has no key to the media yet. */
  async fetchMissingToken(): Promise<void> {
    if (!asked) return;
    const { bosh, mediaToken } = Phone.getVideoConfig();
    if (bosh && !mediaToken) await MediaConfigActions.fetchConfig(asked);
  },
  /** The key to the media is good for a day: long calls, and pages that wait for long, need another one. */
  async renewToken(): Promise<void> {
    if (!asked || !VideoStore.getConfig()?.mediaToken) return;
    const own = latest;
    const config = await requestConfig(asked).catch((error) => Logger.info('renewToken', error));
    const mediaToken = config?.video?.mediaToken;
    if (!mediaToken || own !== latest) return;
    VideoStore.setConfig({ ...VideoStore.getConfig(), mediaToken });
    VideoConfiguration.connection.mediaToken = mediaToken;
  },
  call(): void {
    dispatch({ type: 'SET_JOINING_CALL' });
    Meeting.log.call();
  },
  phoneConnected: () => PhoneActions.phoneConnected(),
  hangUp: () => Meeting.log.hangUp(),
};
