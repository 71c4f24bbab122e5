// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ChatActions } from '@/chat';
import { SidebarTab } from '@/core/constants';
import { FeatureActions } from '@/core/features';
import { MediaHelpers } from '@/media';
import { SidebarActions, SidebarStore, SidePanels } from '@/meeting/state';
import { hearCommands, openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { CallSidebar } from './CallSidebar';
import { ParticipantsPanel } from './people/ParticipantsPanel';
import type { SidebarPlace } from './SidebarPlace';

const draw = (place: Partial<SidebarPlace> = {}) =>
  render(
    <MemoryRouter>
      <InEnglish>
        <CallSidebar {...place} />
      </InEnglish>
    </MemoryRouter>,
  );

beforeEach(() => {
  // jsdom has no matchMedia. This one never matches, so the panel doesn't cover the room unless a
  // test says otherwise, and it gives spyOn a function to replace.
  window.matchMedia ??= () => ({ matches: false, addEventListener() {}, removeEventListener() {} }) as never;
  // A plain paragraph stands for the chat, so finding 'messages' is enough to know that the chat
  // tab is drawn. The list of people is the real panel.
  SidePanels.add(SidebarTab.CHAT, { Content: () => <p>messages</p> });
  SidePanels.add(SidebarTab.PARTICIPANT_LIST, { Content: ParticipantsPanel });
  openMeeting();
});
afterEach(() => {
  // Unmounting first keeps one test's sidebar out of the next one's queries on screen.
  cleanup();
  vi.restoreAllMocks();
});

// The last column counts the elements labelled 'Close sidebar': a live stream has none, unless its
// viewer watches a webinar.
it.each([
  [{}, 'Chat', 2],
  [{ isLiveStream: true }, 'Chat', 0],
  [{ isLiveStream: true, isWebinarViewer: true }, 'Webinar Chat', 2],
])('beside %j it is called %s', (place, title, ways) => {
  SidebarActions.showChat();
  draw(place);
  expect(screen.getByRole('complementary', { name: title }).textContent).toContain('messages');
  expect(screen.queryAllByLabelText('Close sidebar')).toHaveLength(ways);
});

it('keeps the keyboard from the buttons of a live stream that it covers', () => {
  const width = { matches: true, addEventListener() {}, removeEventListener() {} };
  vi.spyOn(window, 'matchMedia').mockReturnValue(width as never);
  SidebarActions.showChat();
  // The sidebar is drawn as a sibling of the head and the main part, because useCoveredRoom looks
  // for what it covers among the children of the panel's parent.
  const { container } = render(
    <div>
      <header className="room__head" />
      <main className="call-main" />
      <CallSidebar isLiveStream canClose />
    </div>,
    { wrapper: InEnglish },
  );
  const covered = container.querySelectorAll<HTMLElement>('.room__head, .call-main');
  const isInert = () => [...covered].map(({ inert }) => inert);
  expect(isInert()).toEqual([true, true]);
  // The mocked width goes on matching and reports no change, so what frees the two parts is the
  // panel going away, not a wider window.
  act(() => SidebarActions.hideChat());
  expect(isInert()).toEqual([false, false]);
});

it('turns to the chat when somebody is to be written to', () => {
  receive(person(1), person(2));
  draw();
  expect(screen.queryByRole('complementary')).toBeNull();
  // The list of people is opened first, so that the chat has to take over from another tab and not
  // just open from nothing.
  SidebarActions.showParticipantsList();
  act(() => ChatActions.switchToChatRoom({ id: 2 }));
  expect([SidebarStore.getActiveTab(), screen.getByRole('complementary').textContent]).toEqual([
    'CHAT',
    expect.stringContaining('messages'),
  ]);
});

it('shows those who lead an event who waits, and rings when somebody comes', async () => {
  const heard = hearCommands();
  const ring = vi.spyOn(MediaHelpers, 'playSound').mockResolvedValue();
  const waits = { waiting_room_status: 1, viewing_call: false, on_call_status: 'never_on_call' } as const;
  FeatureActions.enable('FEATURE_FLAG_EVENT_CONFERENCES');
  receive(
    person(1),
    person(2, waits),
    person(3, { ...waits, registration_answers: ['From Lisbon'] }),
    person(4, { ...waits, registration_answers: [''] }),
  );
  SidebarActions.showParticipantsList();
  draw();
  // Three people wait already, but the viewer has no role yet and is told nothing of them.
  expect([screen.queryByText(/Waiting room/), screen.queryByText('Mute all')]).toEqual([null, null]);

  act(() => update({ id: 1, msg_type: 'partial', role: 'organizer' }));
  // Person 3 is the screened one; the empty answer of person 4 counts as none, which leaves 2 and
  // 4 unscreened.
  expect(screen.getByRole('status').textContent).toBe('Waiting room (3)(2 unscreened, 1 screened)');
  const names = () =>
    screen.getAllByRole('listitem').map((entry) => /Person \d/.exec(entry.textContent ?? '')?.[0]);
  // Screened people are hidden at the start, so the press on 'Hide screened participants' below
  // brings person 3 back.
  expect(names()).toEqual(['Person 2', 'Person 4']);
  await userEvent.click(screen.getByLabelText('Hide screened participants'));
  expect(names()).toEqual(['Person 2', 'Person 3', 'Person 4']);
  await userEvent.click(screen.getByText('Admit screened only'));
  expect(heard).toEqual(['waiting_room_allow_all {"screened_only":true,"main":false}']);

  act(() => update({ id: 3, msg_type: 'partial', waiting_room_status: 2 }));
  // This covers everything so far: neither becoming organizer with three people at the door nor
  // letting person 3 in may ring. A newcomer does, once.
  expect(ring).not.toHaveBeenCalled();
  act(() => update(person(5, waits)));
  expect(ring).toHaveBeenCalledTimes(1);
  // A feature flag is no mock, so restoreAllMocks doesn't reset it and the test has to.
  FeatureActions.disable('FEATURE_FLAG_EVENT_CONFERENCES');
});
