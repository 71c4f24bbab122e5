import { ChatActions, ChatRoomActions } from '@/chat';
import { dispatch } from '@/core/dispatcher';
import { DriveFilesChannel } from '@/drive';
import { DocumentPresentationActions } from '@/meeting/documents';
import { startStreamPreview, stopStreamPreview } from '@/meeting/live-stream';
import { PollChannel } from '@/meeting/polls/live';
import { ConferenceCall } from '@/meeting/state';
import { followVideoSources } from '@/meeting/video-sources';
import { WhiteboardActions } from '@/meeting/whiteboard';
import { type RoomFeed, useFeeds } from './roomFeeds';

/** The stores of the board and the chat come with this code, after the meeting: here they hear which one it is. */
function tellWhichMeeting(): void {
  const { id, participant, main_chat_room_id } = ConferenceCall.get();
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { id, participant, main_chat_room_id } });
}

/** Whoever adds to the room (documents, chat, files, the whiteboard) adds a line here. */
const innerFeeds: readonly RoomFeed[] = [
  { start: tellWhichMeeting },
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

/** Hears what only matters inside the room. It comes while people look at themselves, and draws nothing. */
export function InnerFeeds() {
  useFeeds(innerFeeds);
  return null;
}
