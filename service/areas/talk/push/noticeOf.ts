import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Account } from '../../people/accounts/Account';
import type { StoredMessage } from '../chat/ChatRoom';
import type { TeamRoom } from '../chat/rooms';

/** Browsers and their push services take no more than a few kilobytes, and nobody reads more in a notice. */
const MOST_LETTERS = 240;

function wordsOf(
  service: Service,
  { id, message_type, content, conference_call_id }: StoredMessage,
  reader: Account,
) {
  const subject = () => meetingById(service, conference_call_id)?.subject ?? '';
  if (message_type === 'conference_started') return wordsFor(service, reader).incomingCall(subject());
  if (message_type === 'conference_ended') return wordsFor(service, reader).missedCall(subject());
  if (message_type === 'drive_files_shared')
    return service.tables.driveFiles
      .find({ chat_message_id: id })
      .map(({ filename }) => filename)
      .join(', ');
  return content;
}

/** What a message becomes for somebody who has no page open. */
export function noticeOf(service: Service, { id, team }: TeamRoom, message: StoredMessage, reader: Account) {
  const { slug } = team;
  const { conference_call_id, message_type } = message;
  // The notice that a call was missed takes the place of the notice that somebody calls.
  const begun =
    message_type === 'conference_ended' &&
    service.tables.messages.last({ conference_call_id, message_type: 'conference_started' });
  return {
    title: slug ? `${message.name}, # ${slug}` : message.name,
    body: wordsOf(service, message, reader).slice(0, MOST_LETTERS),
    // The page shows the same notice under the same name: there is one of them.
    tag: `chat message ${begun ? begun.id : message.id}`,
    data: {
      type: message_type,
      chat_room: { id },
      id: message.id,
      on_click_path: `/conf/chat/room/${id}`,
    },
  };
}

const tagOfCall = ({ id }: Meeting) => `call ${id}`;

/** The notice of a call, also of one in vain. The page that it opens lets people answer or decline. */
export const noticeOfCall = (
  service: Service,
  caller: Account,
  meeting: Meeting,
  reader: Account,
  words: 'incomingCall' | 'missedCall',
) => ({
  title: caller.person.name,
  body: wordsFor(service, reader)[words](meeting.subject),
  tag: tagOfCall(meeting),
  data: { type: 'call', on_click_path: '/conf' },
});

/** Without a title it takes away what stands under its name. */
export const endOfCall = (meeting: Meeting) => ({ tag: tagOfCall(meeting) });
