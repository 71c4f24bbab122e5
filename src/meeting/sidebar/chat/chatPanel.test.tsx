// @vitest-environment jsdom
import { act, cleanup, render, renderHook, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Profiler } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ChatActions, UnreadMessages } from '@/chat';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { FeatureActions } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { writeToParticipant } from '@/meeting/commands';
import type { ConferenceCallRecord } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { ChatPanelProvider } from './ChatPanelProvider';
import { useDroppedFiles } from './useDroppedFiles';

beforeEach(() => {
  // Keeps errors that are logged along the way out of the test output.
  vi.spyOn(Logger, 'error').mockReturnValue();
  window.matchMedia ??= () => ({ matches: false, addEventListener() {}, removeEventListener() {} }) as never;
});
afterEach(() => {
  // Takes the drawn tree away before the spies are restored, so whatever runs while unmounting
  // still meets them.
  cleanup();
  vi.restoreAllMocks();
});

/**
 * The ids of two rooms: that of everybody, and the one that participants 1 and 2 share.
 */
const [MAIN, PRIVATE] = [5, 71];
/**
 * The fields come last, so a test can replace the main room too.
 */
const open = (fields: ConferenceCallRecord) => openMeeting({ main_chat_room_id: MAIN, ...fields });
/**
 * Sends the whole conference again with the given fields changed, participant 1 still being the
 * viewer. The asynchronous act lets effects and promises that follow settle before the test looks.
 */
const changeTo = (fields: ConferenceCallRecord) =>
  act(async () =>
    dispatch({
      type: 'RECEIVE_CONFERENCE_CALL',
      conferenceCall: {
        id: 7,
        conference_mode: 'CONVERSATION_MODE',
        participant: { participant_id: 1, token: 'key' },
        main_chat_room_id: MAIN,
        ...fields,
      },
    }),
  );
const draw = async () => {
  render(
    <MemoryRouter>
      <InEnglish>
        <ChatPanelProvider />
      </InEnglish>
    </MemoryRouter>,
  );
  // An empty act gives promises that began with the first drawing time to settle.
  await act(async () => {});
};
/**
 * It isn't wrapped in act, so it is called before anything is drawn, or inside an act of the
 * test's own.
 */
const openPrivateRoom = () =>
  dispatch({
    type: 'MEETING_CHAT_ROOMS_INDEX_SUCCESS',
    result: [{ id: PRIVATE, room_type: 'private_chat', participant_ids: [1, 2] }],
  });

it('never takes somebody from a private chat to that of all while they write', async () => {
  open({ chat: 'open_and_private_chat' });
  receive(person(1), person(2));
  openPrivateRoom();
  ChatActions.switchToChatRoom({ id: 2, name: 'Person 2' });
  await draw();
  // Reads the room being viewed together with the number of text fields, as one without the other
  // would miss half of the rule: the room must stay while the field goes.
  const viewed = () => [UnreadMessages.getChatRoomIDBeingViewed(), screen.queryAllByRole('textbox').length];
  expect(viewed()).toEqual([PRIVATE, 1]);
  await changeTo({ chat: 'open' });
  // Closing private chats takes the text field away but keeps room 71 in view. A jump to room 5
  // would let a sentence meant for one person go to everybody.
  expect(viewed()).toEqual([PRIVATE, 0]);
  expect(screen.getByText(/^Private chats were closed/)).toBeTruthy();
  await changeTo({ chat: 'open_and_private_chat' });
  expect(viewed()).toEqual([PRIVATE, 1]);
});

it('leaves the focus alone, and keeps files back, while somebody is still to be chosen', async () => {
  open({ chat: 'open_and_private_chat' });
  receive(person(1), person(2));
  // The viewer is now choosing and has no partner yet, the state in which share finds no room and
  // returns before it shares anything.
  ChatActions.choosePartner();
  await draw();
  const getJSON = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ size: 9 });
  // The hook is drawn apart from the panel. That makes no difference to share, which reads the
  // stores when files are dropped.
  const { result } = renderHook(() => useDroppedFiles());
  result.current.onFilesDropped([new File(['secret'], 'secret.txt')]);
  expect(getJSON).not.toHaveBeenCalled();
  // With private chats closed there is nobody left to choose, so the main room comes into view.
  // The focus must still be on the body: the panel may not pull it into its text field by itself.
  await changeTo({ chat: 'open' });
  expect(UnreadMessages.getChatRoomIDBeingViewed()).toBe(MAIN);
  expect(document.activeElement).toBe(document.body);
});

// A participant loses the choice of a partner and lands in the public chat, while a moderator may
// still write to one person and so stays where they were.
it.each([
  ['participant', 'Public Chat'],
  ['moderator', 'Private Chat'],
] as const)('leaves a %s who looks for somebody when the mode changes at: %s', async (role, tab) => {
  open({ chat: 'open_and_private_chat' });
  FeatureActions.enable('FEATURE_FLAG_PRIVATE_CHAT');
  receive(person(1, { role }), person(2));
  openPrivateRoom();
  await draw();
  await userEvent.click(screen.getByRole('tab', { name: /Private Chat/ }));
  await changeTo({ chat: 'open' });
  // Compares the whole text of the tab, so an added mark or count would fail here as well.
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe(tab);
});

it('lets those who lead answer one person alone in a talk, and that person find the answer', async () => {
  // In this mode the chat belongs to moderators, so whatever is possible below comes from the
  // viewer's role or from a room that exists.
  open({ chat: 'moderator', conference_mode: 'Q_AND_A_MODE' });
  FeatureActions.enable('FEATURE_FLAG_PRIVATE_CHAT');
  receive(person(1, { role: 'moderator' }), person(2));
  expect(writeToParticipant.look(2)?.isPossible).toBe(true);
  await draw();
  expect(screen.getByRole('tab', { name: /Private Chat/ })).toBeTruthy();
  // Receives the same two people with their roles swapped, so the viewer is now the one without
  // rights. No private room exists yet, so the command and the tab both disappear.
  await act(async () => receive(person(1), person(2, { role: 'moderator' })));
  expect(writeToParticipant.look(2)).toBeUndefined();
  expect(screen.queryByRole('tab', { name: /Private Chat/ })).toBeNull();
  // Once the moderator's room arrives the tab is back, and the viewer gets a text field in it to
  // reply.
  await act(async () => openPrivateRoom());
  await userEvent.click(screen.getByRole('tab', { name: /Private Chat/ }));
  await act(async () => ChatActions.onPrivateChatParticipantSelected({ id: 2, name: 'Person 2' }));
  expect([UnreadMessages.getChatRoomIDBeingViewed(), screen.queryAllByRole('textbox').length]).toEqual([
    PRIVATE,
    1,
  ]);
});

// Profiler reports each commit inside it, so a count of zero means that no component of the chat
// was drawn again, not just that the page looks the same.
it('draws nothing anew while others speak, mute themselves and raise their hands', async () => {
  open({});
  receive(person(1), person(2), person(3));
  const drawn = vi.fn();
  render(
    <MemoryRouter>
      <InEnglish>
        <Profiler id="chat" onRender={drawn}>
          <ChatPanelProvider />
        </Profiler>
      </InEnglish>
    </MemoryRouter>,
  );
  await act(async () => {});
  // Forgets the first drawing, so that only what the updates cause is counted.
  drawn.mockClear();
  // The ids go round: turn 1 changes person 2, turn 2 person 3 and turn 3 person 1, who is the
  // viewer. Their own changes must not redraw the chat either.
  for (let turn = 1; turn <= 20; turn++)
    act(() =>
      update({ id: 1 + (turn % 3), msg_type: 'partial', muted: turn % 2 ? 1 : 0, hand_raised: turn }),
    );
  expect(drawn).toHaveBeenCalledTimes(0);
});
