/*
 * Creates the one shared channel on which messages arrive that tie a participant's id to a time
 * stamp.
 */
import { CableChannel, type ChannelMessage } from '@/core/channels';

interface SpeakerMessage extends ChannelMessage {
  readonly participant_id: number;
  readonly time_stamp: number;
  readonly created_at: string;
  readonly sync_only?: boolean;
}

/** Who has the floor. */
export const SpeakerEventsChannel = new CableChannel<{ CHANNEL_DATA_RECEIVED: [message: SpeakerMessage] }>(
  'SpeakerEventsChannel',
);
