import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import type { Service } from '../../../ground/service';
import type { Meeting } from './Meeting';
import { channelsOf } from './openPages';
import type { Participant } from './Participant';

const MOST = 500;

/** Whether they have only looked at the meeting's door, as guests whom nobody has invited, turned away or spoken to. */
const hasOnlyLooked = (one: Participant) =>
  one.session_key !== null &&
  one.account_id === null &&
  one.rsvp === null &&
  one.webinar_registration === undefined &&
  one.visit > 0 &&
  one.on_call_status === 'never_on_call' &&
  one.last_viewed_call === 0 &&
  !one.waits &&
  !one.blocked &&
  one.waiting_room_status !== WaitingRoomStatus.DENIED;

/**
 * Guests who came to a meeting's door and went again, the earliest first. Each browser is a new one: whoever opens a
 * meeting thousands of times would make every change of it slow, for all who are in any meeting.
 */
export function forgetPassersBy(service: Service, meeting: Meeting): void {
  if (meeting.participants.length <= MOST || meeting.breakout) return;
  const there = new Set([...channelsOf(service).participants.subscribers].map(({ who }) => who.participant));
  const gone = meeting.participants.filter((one) => hasOnlyLooked(one) && !there.has(one));
  if (gone.length <= MOST) return;
  const forgotten = new Set(gone.slice(0, -MOST / 2));
  meeting.participants = meeting.participants.filter((one) => !forgotten.has(one));
}
