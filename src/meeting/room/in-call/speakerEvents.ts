/*
 * Turns what arrives on the speaker channel into RECEIVE_ACTIVE_SPEAKER dispatches. The module
 * keeps one listener for everybody, so a subscription by a second caller replaces the first.
 */
import { dispatch } from '@/core/dispatcher';
import { ConferenceCall, SpeakerEventsChannel } from '@/meeting/state';

let stopListening: (() => void) | undefined;

/** Hears who has the floor. The service stamps each event: no participant's clock has a say. */
export function subscribeSpeakerEvents(): void {
  // Two listeners at once would dispatch each event twice.
  stopListening?.();
  stopListening = SpeakerEventsChannel.listen(
    'CHANNEL_DATA_RECEIVED',
    ({ participant_id, time_stamp, created_at, sync_only }) =>
      dispatch({
        type: 'RECEIVE_ACTIVE_SPEAKER',
        participantId: participant_id,
        timeStamp: time_stamp,
        startTime: created_at,
        sync_only,
      }),
  );
  // Comes after listen, so that no early event finds nobody listening.
  SpeakerEventsChannel.subscribe({ participant_token: ConferenceCall.getParticipantToken() });
}

/**
 * May be called without a subscription: there is then no listener to stop.
 */
export function unsubscribeSpeakerEvents(): void {
  stopListening?.();
  stopListening = undefined;
  SpeakerEventsChannel.unsubscribe();
}
