// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { stopTexts } from '@/meeting/recording/ConfirmStopRecordingModal';
import { InCallModalActions as Dialogs } from '@/meeting/state';
import { hearCommands, openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { Organization } from '@/session/organization';
import { ModalActions } from '@/ui/modal';
import { InEnglish } from '@/ui/text/InEnglish';
import { InCallModalsContainer } from './index';

// Each test starts in a meeting that is being recorded, with a moderator in it and the container
// drawn in its main window form.
beforeEach(() => {
  vi.spyOn(Organization, 'isWatchParty').mockReturnValue(false);
  openMeeting({
    recording_status: 'recording',
    current_recordings: [{ id: 1, last_updated: 1, publishing_state: 'recording' }],
  });
  receive(person(1, { role: 'moderator' }));
  render(<InCallModalsContainer />, { wrapper: InEnglish });
});
// The rendered tree is removed, so headings and dialogs of one case can't be found by the queries
// of the next.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

// Each row pairs the expected heading with the action that opens the dialog. Starting a recording
// appears twice, because the same dialog is headed "Live stream" when it is opened with the stream
// flag.
it.each([
  ['Leave', () => Dialogs.showConfirmLeaveCall()],
  ['End or leave', () => Dialogs.showConfirmEndConference()],
  ['Mute all', () => Dialogs.showMuteAll()],
  ['Unmute all', () => Dialogs.showUnmuteAll()],
  ['Moderator controls', () => Dialogs.showModeratorControls()],
  ['Connection failure', () => Dialogs.showVideoFailed()],
  ['Sign in', () => Dialogs.showConfirmSignIn()],
  ['Sign out', () => Dialogs.showConfirmSignOut()],
  ['Start recording', () => Dialogs.showConfirmStartRecording({ type: 'both' })],
  ['Live stream', () => Dialogs.showConfirmStartRecording({ stream: true })],
  ['Stop recording', () => Dialogs.showConfirmStopRecording()],
])('shows "%s", in place of the dialogs of the page', (name, show) => {
  // The page's dialog is opened first, so the room's dialog has to displace one that is already
  // there.
  act(() => ModalActions.show('A dialog of the page'));
  act(show);
  // what comes by itself waits
  if (name === 'Connection failure') act(ModalActions.hide);
  // Both halves matter: the room's dialog is drawn, and the page's text is gone from the document
  // and not merely covered.
  expect(screen.getByRole('heading', { name })).toBeDefined();
  expect(screen.queryByText('A dialog of the page')).toBeNull();
});

// The checkbox starts out allowing people to unmute themselves: the first row leaves it alone and
// gets the soft command, the second clicks it once and gets the strict one.
it.each([
  [true, 'soft_mute_all_participants'],
  [false, 'mute_all_participants'],
])('mutes all, who may unmute themselves: %s', async (mayUnmute, command) => {
  // Listening has to begin before the button is pressed, or the command would be missed.
  const said = hearCommands();
  act(Dialogs.showMuteAll);
  if (!mayUnmute) await userEvent.click(screen.getByRole('checkbox'));
  await userEvent.click(screen.getByRole('button', { name: 'Mute all' }));
  // Compares the whole list, so a second command would fail the test too, and expects the dialog
  // to have closed itself.
  expect([said, screen.queryByRole('dialog')]).toEqual([[command], null]);
});

// The rows differ in what is running and whether it is a webinar; a webinar changes the title's
// wording from streaming to broadcasting.
it.each([
  [{ isRecording: true, isLive: false, isWebinar: false }, 'recording_only_title', 'recording_only_message'],
  [{ isRecording: false, isLive: true, isWebinar: false }, 'streaming_only_title', 'streaming_only_message'],
  [{ isRecording: false, isLive: true, isWebinar: true }, 'broadcasting_only_title', 'webinar_only_message'],
  [
    { isRecording: true, isLive: true, isWebinar: true },
    'recording_and_broadcasting_title',
    'webinar_message',
  ],
])('names what is stopped: %o', (running, title, body) => {
  // Takes the part after the first dot of each message id, and relies on the title being the first
  // property and the body the second.
  expect(Object.values(stopTexts(running)).map((id) => id.split('.')[1])).toEqual([title, body]);
});
