import { CableChannel, type ChannelMessage } from '@/core/channels';
import { ConferenceCall } from '../conference';

type FeedMessage = [message: ChannelMessage & { readonly participant_id: number }];

/** How long the state of a video is news: later, its sender would mend what works again. */
const NEWS_MS = 5_000;

/** Here participants tell each other whether a video arrives. */
class VideoWorkingCable extends CableChannel<{
  video_working: FeedMessage;
  video_not_working: FeedMessage;
  content_not_starting: FeedMessage;
}> {
  override subscribe(): void {
    super.subscribe({
      participant_id: ConferenceCall.getParticipantId(),
      participant_token: ConferenceCall.getParticipantToken(),
    });
  }

  sendVideoWorkingMessage = (participant_id: number) => this.#tell('video_working', participant_id);
  sendVideoNotWorkingMessage = (participant_id: number) => this.#tell('video_not_working', participant_id);
  sendContentNotStartingMessage = (participant_id: number) =>
    this.#tell('content_not_starting', participant_id);

  #tell = (action: string, participant_id: number) =>
    this.perform(action, { participant_id }, { within: NEWS_MS });
}

export const VideoWorkingChannel = new VideoWorkingCable('VideoWorkingChannel');
