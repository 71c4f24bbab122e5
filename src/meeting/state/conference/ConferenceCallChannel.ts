/*
 * Feeds the service's pushes about a meeting into the app. Changes to the meeting come over the
 * shared `UpdateClientsChannel`, or over this channel for those who watch a livestream, and both
 * end in `receiveConferenceCall`. Pushes about encryption and recording come over this channel
 * alone, which is subscribed only when parameters are given. `follow` and `unfollow` mirror each
 * other and need the same parameters.
 */
import { CableChannel, type ChannelMessage, type ChannelParameters } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
import { VideoActions } from '@/media';
import { UpdateClientsChannel } from '../cable-connection/UpdateClientsChannel';
import { receiveConferenceCall } from './ConferenceCallAPI';
import type { ReceivedConferenceCall } from './ConferenceCallRecord';
import { ConferenceCall } from './ConferenceCallStore';

type ConferenceMessage = ChannelMessage & { readonly data: ReceivedConferenceCall };

interface ConferenceCallMessages {
  /** The next two go to those who watch the stream. */
  STREAMING_TARGETS_CHANGED: [message: ConferenceMessage];
  CHAT_MODE_CHANGED: [message: ConferenceMessage];
  DISABLE_E2EE: [message: ChannelMessage];
  VIDEO_RECORDING_STOPPED_UNEXPECTEDLY: [message: ChannelMessage];
  START_RECORDING_REQUESTED: [message: ChannelMessage];
}

export interface ConferenceChannelParameters extends ChannelParameters {
  readonly pin: number | string;
  /** Tells a room beside a meeting from the meeting itself: both have the same access code. */
  readonly participant_token?: string | undefined;
  /** For those who watch the meeting's stream. */
  readonly livestream?: boolean;
}

/**
 * The handlers live at module level because `off` has to be given the very function that `on` got;
 * functions made inside `follow` could not be taken off again.
 */
const receiveData = ({ data }: ConferenceMessage) => receiveConferenceCall(data);
const receiveUpdate = (_attributes: unknown, content: ReceivedConferenceCall) =>
  receiveConferenceCall(content);
const disableE2EE = () => VideoActions.toggleE2EE(false);
const recordingStopped = () => {
  // Asked when the message arrives, so a role that changed after `follow` counts.
  if (ConferenceCall.isModerator()) dispatch({ type: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY' });
};
const recordingRequested = () => dispatch({ type: 'START_RECORDING_REQUESTED' });

class ConferenceChannel extends CableChannel<ConferenceCallMessages> {
  /** Hears how the meeting changes; with parameters also what is said on its own channel. */
  follow(parameters?: ConferenceChannelParameters): void {
    // The two sources exclude each other: who watches the stream doesn't listen for
    // `update_meeting` here.
    if (parameters?.livestream)
      this.on('STREAMING_TARGETS_CHANGED', receiveData).on('CHAT_MODE_CHANGED', receiveData);
    else UpdateClientsChannel.on('update_meeting', receiveUpdate);
    if (!parameters) return;
    this.on('DISABLE_E2EE', disableE2EE)
      .on('VIDEO_RECORDING_STOPPED_UNEXPECTEDLY', recordingStopped)
      .on('START_RECORDING_REQUESTED', recordingRequested);
    // Comes last, so that the handlers are in place before the first message.
    this.subscribe(parameters);
  }

  unfollow(parameters?: ConferenceChannelParameters): void {
    // The `livestream` flag picks which handlers come off. With a different value from the one
    // `follow` got, the old ones would stay and go on changing the store.
    if (parameters?.livestream)
      this.off('STREAMING_TARGETS_CHANGED', receiveData).off('CHAT_MODE_CHANGED', receiveData);
    else UpdateClientsChannel.off('update_meeting', receiveUpdate);
    if (!parameters) return;
    this.off('DISABLE_E2EE', disableE2EE)
      .off('VIDEO_RECORDING_STOPPED_UNEXPECTEDLY', recordingStopped)
      .off('START_RECORDING_REQUESTED', recordingRequested);
    this.unsubscribe();
  }
}

export const ConferenceCallChannel = new ConferenceChannel('ConferenceCallChannel');
