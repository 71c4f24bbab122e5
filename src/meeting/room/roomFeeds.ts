import { useEffect } from 'react';
import { sanitizePin } from '@/core/validation';
import { VideoActions } from '@/media';
import { SilentAudio } from '@/meeting/join';
import {
  ConferenceCall,
  ConferenceCallActions,
  ParticipantActions,
  subscribeToUniquePasscodeUpdates,
  UpdateClientsChannel,
  unsubscribeToUniquePasscodeUpdates,
  VideoWorkingChannel,
} from '@/meeting/state';
import { SharedActivity } from '@/session/activity';

/** The meeting that the room is open for. */
export interface RoomScope {
  readonly conferenceId: number | undefined;
  readonly participantToken: string | undefined;
  /** The digits of the access code. */
  readonly accessCode: string;
}

/** Something that begins when the room opens, and ends when it closes. */
export interface RoomFeed {
  start?(scope: RoomScope): unknown;
  stop?(scope: RoomScope): void;
}

/** Begins all of them when the room opens, in this order, and ends them in the same. */
export function useFeeds(feeds: readonly RoomFeed[]): void {
  useEffect(() => {
    const scope: RoomScope = {
      conferenceId: ConferenceCall.get('id'),
      participantToken: ConferenceCall.getParticipantToken(),
      accessCode: sanitizePin(ConferenceCall.getAccessCode()),
    };
    for (const feed of feeds) feed.start?.(scope);
    return () => {
      for (const feed of feeds) feed.stop?.(scope);
    };
  }, [feeds]);
}

/** What the room has to hear and to ask for before anybody can come in. */
export const roomFeeds: readonly RoomFeed[] = [
  { stop: () => SilentAudio.stop() },
  { start: () => SharedActivity.beginCall(), stop: () => SharedActivity.endCall() },
  {
    stop: () => {
      ConferenceCallActions.skipAppDownloadModal();
      ParticipantActions.leaveConference(false);
    },
  },
  {
    start: () => UpdateClientsChannel.subscribeToUpdateClientsChannel(),
    stop: () => UpdateClientsChannel.unsubscribeFromUpdateClientsChannel(),
  },
  { start: () => VideoWorkingChannel.subscribe(), stop: () => VideoWorkingChannel.unsubscribe() },
  {
    start: ({ accessCode, participantToken }) =>
      ConferenceCallActions.subscribe({ pin: accessCode, participant_token: participantToken }),
    stop: ({ accessCode }) => ConferenceCallActions.unsubscribe({ pin: accessCode }),
  },
  { start: () => ParticipantActions.subscribe(), stop: () => ParticipantActions.unsubscribe() },
  {
    // The channel answers with the full list; the request brings it sooner where the push connection is slow.
    start: ({ conferenceId }) => {
      ParticipantActions.getAll();
      return ParticipantActions.index({ conference_call_id: conferenceId });
    },
    stop: () => ParticipantActions.getAllOff(),
  },
  { start: subscribeToUniquePasscodeUpdates, stop: unsubscribeToUniquePasscodeUpdates },
  { start: () => VideoActions.subscribe(), stop: () => VideoActions.unsubscribe() },
];
