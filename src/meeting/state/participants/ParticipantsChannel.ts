import { CableChannel, type ChannelMessage } from '@/core/channels';
import type { ReceivedParticipant } from './ParticipantRecord';

export interface ParticipantsMessages {
  update_participants: [message: ChannelMessage & { readonly participants: readonly ReceivedParticipant[] }];
  receive_streaming_attendees: [
    message: ChannelMessage & { readonly attendees: readonly ReceivedParticipant[] },
  ];
  /** How many watch a webinar, for its audience. */
  receive_attendee_count: [message: ChannelMessage & { readonly count: number }];
  unmute_permission: [
    message: ChannelMessage & { readonly participant_id: number; readonly permission: boolean },
  ];
  participant_kicked: [message: ChannelMessage & { readonly participant_id: number }];
  participant_blocked: [
    message: ChannelMessage & { readonly participant_id: number; readonly blocked: boolean },
  ];
  /** A room has called for help before the viewer came. */
  breakout_help_request: [message: ChannelMessage & { readonly breakout: unknown; readonly person: unknown }];
  /** The answer to `join_call` when no place is left. */
  room_full: [message: ChannelMessage];
  connect_video_delay: [message: ChannelMessage & { readonly delay: number }];
}

/** The service's answer must come within this time; without it the other delay holds. */
const DELAY_TIMEOUT_MS = 2000;
const USUAL_DELAY_MS = 1000;

/** The participants and every command about them. What is said while it is not connected waits. */
class ParticipantsCable extends CableChannel<ParticipantsMessages> {
  protected override _autoClearQueuedMessages = false;

  /** How many milliseconds the media wait before they connect, so that not everybody comes at once. */
  fetchConnectVideoDelay(): Promise<number> {
    return new Promise((resolve) => {
      const settle = (delay: number) => {
        clearTimeout(timer);
        end();
        resolve(delay);
      };
      const timer = setTimeout(settle, DELAY_TIMEOUT_MS, USUAL_DELAY_MS);
      const end = this.listen('connect_video_delay', ({ delay }) => settle(delay));
      this.perform('fetch_connect_video_delay', {}, { within: DELAY_TIMEOUT_MS });
    });
  }
}

export const ParticipantsChannel = new ParticipantsCable('ParticipantsChannel');
