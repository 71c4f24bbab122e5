/*
 * Times the chat room in two cases: opening a long room with pictures, and typing while messages
 * pour in. Both put made-up messages into the store by dispatch, then mount a real room view
 * through openRoom, which hands back its element and a way to close it. The message ids come from
 * one counter that both cases share, so no id occurs twice.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { chatFiles, type ReceivedChatMessage, UnreadMessages } from '@/chat';
import { NoMessageInfo } from '@/chat/rendering';
import { ChatContext, ChatRoomView, fetchRoomParts } from '@/chat/room';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { InEnglish } from '@/ui/text/InEnglish';
import '@/ui/base.css';
import { type Bench, frame, longestTask, ms, pause } from './bench';

const WORDS =
  'Numbers for *December* are in, see https://a.example/report and the **shorter** checkout'.split(' ');
let lastId = 0;
/**
 * Content varies with the id: id 3 drops the first three words and starts at "are in,". The link
 * and the bold word are in every one.
 */
const message = (chat_room_id: number, more: Partial<ReceivedChatMessage> = {}): ReceivedChatMessage => {
  const id = ++lastId;
  return {
    id,
    uuid: `uuid-${id}`,
    content: WORDS.slice(id % 5).join(' '),
    message_type: 'user_message',
    chat_room_id,
    person_id: id % 7,
    name: `Person Number ${id % 7}`,
    timestamp: new Date(Date.now() - 1e8 + id * 20_000).toISOString(),
    ...more,
  };
};
const fill = (roomID: number, count: number, each = (_: number): Partial<ReceivedChatMessage> => ({})) =>
  dispatch({
    type: 'RECEIVE_CHAT_MESSAGES',
    roomID,
    messages: Array.from({ length: count }, (_, place) => message(roomID, each(place))),
  });

const surroundings = {
  conferenceId: 1,
  getPersonName: () => undefined,
  stopPresenting() {},
  noMessage: NoMessageInfo,
  presentButton: () => null,
};

function openRoom(roomID: number) {
  const place = document.body.appendChild(document.createElement('div'));
  place.style.cssText = 'display: flex; width: 360px; height: 750px';
  const root = createRoot(place);
  // Draws before it returns, so that callers can look for elements in place at once and the time
  // of this drawing falls within their measurement.
  flushSync(() =>
    root.render(
      <InEnglish>
        <ChatContext value={surroundings}>
          <ChatRoomView roomID={roomID} isChatAllowed chatMode="open" privateChatParticipant={null} />
        </ChatContext>
      </InEnglish>,
    ),
  );
  const close = () => {
    root.unmount();
    place.remove();
  };
  return { place, close };
}

export default {
  'a room of 2,000 messages and 50 pictures': async () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1200, height: 800 });
    canvas.getContext('2d')?.fillRect(0, 0, 600, 400);
    const picture = canvas.toDataURL('image/jpeg');
    // Whatever address is asked for, the answer is the drawn JPEG itself, so no picture waits for
    // a network.
    RequestHelper.getFullUrl = () => picture;
    const withPicture = new Set<number>();
    // Even places from 1,900 to 1,998 get a picture, which makes 50.
    fill(1, 2_000, (place) => {
      // Among the last hundred, where they are seen at once.
      if (place < 1_900 || place % 2) return {};
      // fill calls this before message() raises the counter, so lastId + 1 is the id that this
      // very message will get. The file records below need it to point at their messages.
      withPicture.add(lastId + 1);
      return { content: '', message_type: 'drive_files_shared' };
    });
    const files = [...withPicture].map((chat_message_id) => ({
      id: chat_message_id,
      chat_message_id,
      filename: 'checkout.jpg',
      mimetype: 'image/jpeg',
      uploaded: true,
      presentation_status: 'ready' as const,
      preview_size: { width: 1200, height: 800 },
    }));
    sliceStore.dispatch(chatFiles.addRecords(files));
    await fetchRoomParts();
    // Room 2 has no messages. Opening it once keeps the cost of a first drawing out of the times
    // below.
    openRoom(2).close();
    const times: number[] = [];
    for (let turn = 0; turn < 5; turn++) {
      await pause(50);
      const start = performance.now();
      const { place, close } = openRoom(1);
      await frame();
      // A frame callback runs before its picture is painted, so only the second one shows that the
      // first picture is done.
      await frame();
      times.push(performance.now() - start);
      // Checked after the time is taken; a room without pictures would give a fine but meaningless
      // figure.
      if (!place.querySelector('.page-preview img')) throw new Error('There are no pictures.');
      close();
    }
    return { 'on the screen after': times.map(ms).join(', ') };
  },

  '10,000 messages in 50 rooms, 20 pushes a second, while somebody types for 5 s': async () => {
    for (let room = 100; room < 150; room++) fill(room, 200);
    const { place, close } = openRoom(100);
    const editor = place.querySelector<HTMLElement>('[contenteditable]')!;
    // insertText goes to wherever the focus is.
    editor.focus();
    let slowest = 0;
    const longest = await longestTask(async () => {
      for (let turn = 0; turn < 100; turn++) {
        await pause(50);
        // Every fourth comes into the room that is on the screen.
        const room = turn % 4 ? 100 + (turn % 50) : 100;
        // 26 of the 100 pushes go to room 100: the 25 turns that 4 divides, and turn 50, since 50
        // % 50 is 0. Turn 7 goes to room 107.
        dispatch({ type: 'RECEIVE_CHAT_MESSAGE', message: message(room) });
        // Started after the dispatch, so what that does synchronously counts towards the longest
        // task but not towards the key.
        const start = performance.now();
        document.execCommand('insertText', false, turn % 6 ? 'a' : ' ');
        await frame();
        slowest = Math.max(slowest, performance.now() - start);
      }
    });
    // Read while the editor is still mounted. Each turn inserts one character, so this shows how
    // many of the 100 arrived.
    const typed = editor.textContent.length;
    close();
    return {
      'longest task': ms(longest),
      'slowest key': ms(slowest),
      'letters typed': typed,
      'messages held': UnreadMessages.getMessages(100).length,
    };
  },
} satisfies Bench;
