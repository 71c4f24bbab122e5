/*
 * Presses the moderator's commands on people in a simulated meeting, plays the service's answers
 * as updates, and checks what was sent and what the viewer was told.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { hearCommands, openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { Toasts } from '@/ui/toast';
import { letAllIn, letIn, turnAway } from './letIn';
import { toggleMute } from './toggleMute';

let heard: string[];
beforeEach(() => {
  openMeeting();
  vi.useFakeTimers();
  heard = hearCommands();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('says on whom a command had no effect, and keeps quiet where it had', () => {
  const said = vi.spyOn(Toasts, 'error').mockReturnValue(1);
  receive(person(1, { role: 'organizer' }), person(2, { muted: 0 }), person(3, { muted: 0 }));
  // Waiting is kept per person: the second press on 2 is refused, while 3 can still be muted.
  expect([toggleMute.press(2), toggleMute.press(2), toggleMute.press(3)]).toEqual([true, false, true]);
  update({ id: 3, msg_type: 'partial', muted: 1 });
  // whatever becomes of it later isn't the doing of this press
  update({ id: 3, msg_type: 'partial', muted: 0 });
  // Past the end of both waits. Person 3 did change in time, so only person 2 is named.
  vi.advanceTimersByTime(6_000);
  expect(said.mock.calls.map(([text]) => (text as { props: { values: object } }).props.values)).toEqual([
    { name: 'Person 2' },
  ]);
  // Two requests were heard so far. With the wait over, person 2 can be pressed again, which makes
  // three.
  expect([heard.length, toggleMute.press(2), heard.length]).toEqual([2, true, 3]);
});

it('lets people in one by one and all together, if there is anybody', () => {
  receive(person(1, { role: 'organizer' }), person(2, { waiting_room_status: 1 }), person(3));
  expect([letIn.press(2), letIn.press(3), letAllIn.press('screened')]).toEqual([true, false, true]);
  update({ id: 2, msg_type: 'partial', waiting_room_status: 2 });
  expect([letIn.press(2), letAllIn.press('all')]).toEqual([false, false]);
  update({ id: 3, msg_type: 'partial', waiting_room_status: 3 });
  // Status 3 is a denial: there is nothing left to turn away, but they can still be let in.
  expect([turnAway.press(3), letIn.press(3)], 'whoever was turned away').toEqual([false, true]);
  expect(heard).toEqual([
    'waiting_room_allow {"participant_id":2}',
    'waiting_room_allow_all {"screened_only":true,"main":false}',
    'waiting_room_allow {"participant_id":3}',
  ]);
});
