/*
 * Plays a read of one room after missed pushes: messages and files are held, the service answers
 * with fewer files, and both stores are compared with what should be left.
 */
import { expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { type ChatMessageType, UnreadMessages } from '../index';
import { chatFiles } from './chatFiles';
import { fetchChatFiles } from './fetchChatFiles';

const [ROOM, OTHER] = [7, 8];
const file = (id: number, chat_message_id: number, chat_room_id = ROOM) => ({
  id,
  filename: `${id}.pdf`,
  chat_room_id,
  chat_message_id,
});
const message = (id: number, message_type: ChatMessageType) => ({
  id,
  message_type,
  chat_room_id: ROOM,
  timestamp: '2027-01-01T12:00:00Z',
});

it('forgets files that were taken back during an outage, and messages that held nothing else', async () => {
  dispatch({
    type: 'RECEIVE_CHAT_MESSAGES',
    roomID: ROOM,
    messages: [
      message(1, 'drive_files_shared'),
      message(2, 'drive_files_shared'),
      message(3, 'user_message'),
      message(4, 'drive_files_shared'),
    ],
  });
  // Message 1 loses its only file and goes. Message 2 loses 20 but still carries 21. Message 3
  // loses 30 but is a message of words, so it stays.
  const held = [file(10, 1), file(20, 2), file(21, 2), file(30, 3), file(80, 5, OTHER)];
  sliceStore.dispatch(chatFiles.addRecords(held));
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async () => {
    // This one comes while the answer is on its way.
    sliceStore.dispatch(chatFiles.addRecords([file(40, 4)]));
    return [file(21, 2)] as never;
  });
  await fetchChatFiles(ROOM);
  const files = chatFiles.getAll()(sliceStore.getState());
  // 80 belongs to another room, and 40 wasn't held when the read began, so its absence from the
  // answer doesn't count against it.
  expect(files.map(({ id }) => id)).toEqual([80, 40, 21]);
  expect(UnreadMessages.getMessages(ROOM).map(({ id }) => id)).toEqual([2, 3, 4]);
});
