import { difference, sumBy } from 'es-toolkit';
import { AdditionalSecurityType } from '../../../../src/core/constants/meetings';
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { holdAtDoor } from '../../calls/meetings/admission';
import { remove } from '../../calls/meetings/attendance';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { pushParticipants } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { takeMails } from '../../people/accounts/mailShare';
import type { Room } from '../../people/accounts/roomChanges';
import { invitedApart, isRegistered } from './guests';
import { eventOf, eventOfSeries, mailEvent } from './invitations';
import { isPlanned, type PlannedMeeting } from './isPlanned';
import { type Planned, type Series, seriesOf } from './Series';

/**
 * What is planned in somebody's own room moves along with its access code and passcode: a passcode that got into wrong
 * hands opens nothing any more. The guests are told.
 */
export function followRoom(service: Service, account: Account, before: Room, now: Room): void {
  const { data } = service;
  const meetings = data.meetings.filter(
    (meeting): meeting is PlannedMeeting =>
      isPlanned(meeting) && meeting.organizer_id === account.id && !meeting.started_at && !isOver(meeting),
  );
  const all = data.series.filter(({ organizer_id }) => organizer_id === account.id);
  const { NONE, SHARED_PASSCODE, UNIQUE_PASSCODES } = AdditionalSecurityType;
  const isLocked = now.additional_security_type === SHARED_PASSCODE;
  // Passcodes for each guest are for meetings with a code of their own: until then these keep the one that they have.
  const hasOtherLock =
    now.additional_security_type !== UNIQUE_PASSCODES &&
    (now.conference_security_code !== before.conference_security_code ||
      now.additional_security_type !== before.additional_security_type);
  const hasOtherEntrance = hasOtherLock || now.conference_code !== before.conference_code;
  const moving = hasOtherEntrance ? meetings.filter(({ plan }) => plan.own_room) : [];
  // A series whose meetings are all over is no news any more.
  const isNews = ({ id }: Series) => moving.some(({ series_id }) => series_id === id);
  // The others have heard of the whole series.
  const guestsOf = (meeting: PlannedMeeting) => invitedApart(meeting, seriesOf(data, meeting)?.guests ?? []);
  const mails = sumBy(all.filter(isNews), ({ guests }) => guests.length);
  takeMails(service, account, mails + sumBy(moving, (one) => guestsOf(one).length), 'changes');

  const unplanned = data.meetings.filter(
    (one) => one.personal && one.organizer_id === account.id && !one.started_at && !isOver(one),
  );
  for (const planned of [...meetings.map(touch), ...all.map((series) => touch(series).meeting)])
    Object.assign(planned, receptionOf(planned, before, now));
  if (now.waiting_room && !before.waiting_room)
    for (const meeting of [...meetings, ...unplanned]) {
      touch(meeting).waiting_room = true;
      const there = meeting.participants.filter(({ visit }) => visit > 0);
      for (const one of there) holdAtDoor(meeting, one);
      pushParticipants(service, meeting, there);
    }

  if (!hasOtherEntrance) return;
  const entrance = {
    access_code: now.conference_code,
    ...(hasOtherLock && {
      additional_security_type: isLocked ? SHARED_PASSCODE : NONE,
      security_code: isLocked ? now.conference_security_code : null,
    }),
  };
  const move = (planned: Planned) => {
    Object.assign(planned, entrance);
    planned.plan.sequence += 1;
  };
  for (const series of all.filter(({ meeting }) => meeting.plan.own_room)) {
    move(series.meeting);
    if (!isNews(series)) continue;
    const event = eventOfSeries(data, series);
    for (const guest of series.guests) mailEvent(service, event, guest, 'change');
  }
  for (const meeting of moving) {
    move(touch(meeting));
    for (const one of guestsOf(meeting)) mailEvent(service, eventOf(meeting), one, 'change');
  }
  if (now.conference_code === before.conference_code && !isLocked) return;
  for (const meeting of [...moving, ...unplanned]) putOutStrangers(service, touch(meeting));
}

/**
 * Whoever nobody has invited, and who has opened a meeting with what opened it before, doesn't belong to it any more:
 * their page would be told what opens it now.
 */
function putOutStrangers(service: Service, meeting: Meeting): void {
  const strangers = meeting.participants.filter(
    (one) => one.role !== 'organizer' && one.rsvp === null && !one.blocked && !isRegistered(one),
  );
  for (const one of strangers) remove(service, meeting, one);
  pushParticipants(service, meeting, strangers);
  meeting.participants = difference(meeting.participants, strangers);
}

/** What nobody plans for one meeting alone: as its host likes it by the time that it begins. */
const receptionOf = ({ muted }: Planned, before: Room, now: Room): Partial<Meeting> => ({
  ...(now.waiting_room !== before.waiting_room && { waiting_room: now.waiting_room }),
  // nobody is announced where only moderators speak
  ...(now.entry_chime !== before.entry_chime && { entry_chime: now.entry_chime && !muted }),
  ...(now.request_reference_number !== before.request_reference_number && {
    request_reference_number: now.request_reference_number,
  }),
});
