import { ChatActions, ChatRoomActions } from '@/chat';
import { DriveFilesChannel } from '@/drive';
import { VideoActions } from '@/media';
import { DocumentPresentationActions } from '@/meeting/documents';
import { SilentAudio } from '@/meeting/join';
import { startStreamPreview, stopStreamPreview } from '@/meeting/live-stream';
import { PollChannel } from '@/meeting/polls/live';
import {
  ConferenceCallActions,
  ParticipantActions,
  subscribeToUniquePasscodeUpdates,
  UpdateClientsChannel,
  unsubscribeToUniquePasscodeUpdates,
  VideoWorkingChannel,
} from '@/meeting/state';
import { followVideoSources } from '@/meeting/video-sources';
import { WhiteboardActions } from '@/meeting/whiteboard';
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

/**
 * All that the room hears and asks for while it is open, in this order; it ends in the same order. Whoever adds to
 * the room (documents, chat, files, the whiteboard) adds a line here.
 */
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
  { start: ({ conferenceId }) => ChatActions.fetchUnreadMessageCounts({ conference_call_id: conferenceId }) },
  {
    start: ({ participantToken }) => ChatRoomActions.subscribe({ participant_token: participantToken }),
    stop: () => ChatRoomActions.unsubscribe(),
  },
  {
    start: ({ participantToken }) => DriveFilesChannel.subscribe({ participant_token: participantToken }),
    stop: () => DriveFilesChannel.unsubscribe(),
  },
  {
    start: ({ participantToken }) => WhiteboardActions.subscribe(participantToken),
    stop: () => WhiteboardActions.unsubscribe(),
  },
  {
    start: ({ participantToken }) => DocumentPresentationActions.subscribe(participantToken),
    stop: () => DocumentPresentationActions.unsubscribe(),
  },
  {
    start: ({ participantToken }) => PollChannel.subscribe({ participant_token: participantToken }),
    stop: () => PollChannel.unsubscribe(),
  },
  {
    start: ({ participantToken }) => followVideoSources(participantToken),
    stop: () => followVideoSources(undefined),
  },
  { start: ({ participantToken }) => startStreamPreview(participantToken), stop: stopStreamPreview },
];
