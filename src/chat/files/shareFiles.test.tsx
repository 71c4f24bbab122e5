// @vitest-environment jsdom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { dispatch, useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { InEnglish } from '@/ui/text/InEnglish';
import { UnreadMessages } from '../messages/UnreadMessages';
import { MessageGroups } from '../room/MessageGroups';
import { chatFiles } from './chatFiles';
import { shareFiles } from './shareFiles';

const ROOM = 7;
/**
 * Reads the messages through the store, so that each dispatch below shows on the screen as it
 * would in a room.
 */
const Messages = () => (
  <MessageGroups
    messages={useStore(UnreadMessages, () => UnreadMessages.getMessages(ROOM))}
    isPrivateChatMessage={false}
    isTeamChat
  />
);

// Follows one file through a failed announcement, a failed upload and a successful one, then a
// second file that is given up after its announcement got through unheard.
it('names the file that a lost connection has kept back, and sends it again at a press, or takes it back', async () => {
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ size: 1_000 } as never);
  const announce = vi.spyOn(RequestHelper, 'postJSON');
  const upload = vi.spyOn(RequestHelper, 'uploadFile');
  const confirm = vi.spyOn(RequestHelper, 'putJSON');
  const file = { id: 1, filename: 'plan.pdf', chat_room_id: ROOM, chat_message_id: 70 };
  dispatch({
    type: 'RECEIVE_ACCOUNT',
    account: { id: 1, person: { id: 3, name: 'Ana Lima', email: 'ana@a.example' } },
  });
  render(<Messages />, { wrapper: InEnglish });
  const sendAgain = () => act(async () => void fireEvent.click(screen.getByText('Send again')));

  // Holds the announcement open, so that "Sending..." can be seen before the connection is lost.
  let lose = (_: Error) => {};
  announce.mockReturnValueOnce(new Promise((_, reject) => (lose = reject)));
  await act(
    async () =>
      void shareFiles([new File(['a'], 'plan.pdf'), new File([], 'empty.pdf')], {
        roomID: ROOM,
        personName: 'Ana Lima',
      }),
  );
  // `getByText` wants the whole text of exactly one element. The message first names both files;
  // finding "plan.pdf" alone shows that the empty one has been dropped from it.
  expect([screen.getByText('plan.pdf'), screen.getByText('Sending...')]).toHaveLength(2);
  await act(async () => lose(new TypeError('Failed to fetch')));
  expect([screen.getByText('plan.pdf'), screen.getByText('Not sent')]).toHaveLength(2);

  // it is announced now, and the connection breaks off below its bytes
  announce.mockResolvedValueOnce([{ ...file, uploaded: false, upload_url: '/1' }] as never);
  // The fourth argument of `uploadFile` is called on success, the fifth on failure.
  upload.mockImplementationOnce((_, __, ___, ____, fail) => fail?.({} as ProgressEvent));
  await sendAgain();
  const message = {
    id: 70,
    chat_room_id: ROOM,
    person_id: 3,
    name: 'Ana Lima',
    timestamp: new Date().toISOString(),
  };
  // The service's own message for the file arrives while ours is still marked as failed. The file
  // must be named once, not by both.
  act(() =>
    dispatch({ type: 'RECEIVE_CHAT_MESSAGE', message: { ...message, message_type: 'drive_files_shared' } }),
  );
  expect([screen.getByText('plan.pdf'), screen.getByText('Not sent')]).toHaveLength(2);
  const [first, second] = announce.mock.calls.map(([, body]) => body as { uuid: string });
  // Both tries announce the same body, its uuid included, because that is made once for each call
  // of `shareFiles` and not for each try.
  expect(second).toEqual(first);

  upload.mockImplementationOnce((_, __, ___, stored) => stored?.({} as ProgressEvent));
  confirm.mockResolvedValueOnce({ ...file, uploaded: true, presentation_status: 'unsupported' } as never);
  await sendAgain();
  // Our own message is discarded after the upload, so the name that is left comes from message 70
  // and its file.
  expect(screen.getAllByText('plan.pdf')).toHaveLength(1);
  expect(screen.queryByText('Not sent')).toBeNull();

  // the next one is announced too, but nobody hears of it here
  announce.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  const remove = vi.spyOn(RequestHelper, 'deleteJSON').mockResolvedValue([{ id: 2 }] as never);
  await act(() => shareFiles([new File(['b'], 'map.pdf')], { roomID: ROOM, personName: 'Ana Lima' }));
  // The uuid is made inside `shareFiles`, so the request is the only place to learn it.
  const { uuid } = announce.mock.lastCall![1] as { uuid: string };
  // Message 71 carries that uuid, by which taking back finds the message that the service made of
  // the lost announcement.
  act(() => dispatch({ type: 'RECEIVE_CHAT_MESSAGE', message: { ...message, id: 71, uuid } }));
  const lost = { ...file, id: 2, chat_message_id: 71 };
  // The files to delete are looked up by their message, so the record has to be held before
  // "Remove" is pressed.
  act(() => void sliceStore.dispatch(chatFiles.addRecords([lost as never])));
  await act(async () => void fireEvent.click(screen.getByText('Remove')));
  // Only file 2 is deleted: file 1 hangs from message 70, which has arrived properly.
  expect(remove.mock.calls).toEqual([['/drive_files', { records: [{ id: 2 }] }]]);
});
