import { AdditionalSecurityType } from '../../../src/core/constants/meetings';
import { touch } from '../../ground/Memory';
import type { Service } from '../../ground/service';
import type { Account } from '../accounts/Account';
import type { Room } from '../accounts/roomChanges';
import { isOver } from '../meetings/Meeting';
import { invitedApart } from './guests';
import { eventOf, eventOfSeries, mailEvent } from './invitations';
import { isPlanned } from './isPlanned';
import { type Planned, seriesOf } from './Series';

/**
 * What is planned in somebody's own room moves along with its access code and passcode: a passcode that got into wrong
 * hands opens nothing any more. The guests are told.
 */
export function followRoom(service: Service, account: Account, before: Room): void {
  const { data } = service;
  const isLocked = account.additional_security_type === AdditionalSecurityType.SHARED_PASSCODE;
  const hasOtherLock =
    account.conference_security_code !== before.conference_security_code ||
    account.additional_security_type !== before.additional_security_type;
  const entrance = {
    access_code: account.conference_code,
    ...(hasOtherLock && {
      additional_security_type: isLocked
        ? AdditionalSecurityType.SHARED_PASSCODE
        : AdditionalSecurityType.NONE,
      security_code: isLocked ? account.conference_security_code : null,
    }),
  };
  const move = (planned: Planned) => {
    Object.assign(planned, entrance);
    planned.plan.sequence += 1;
  };
  const meetings = data.meetings.filter(
    (meeting) =>
      meeting.organizer_id === account.id &&
      meeting.plan?.own_room &&
      !meeting.started_at &&
      !isOver(meeting),
  );
  const all = data.series.filter(
    ({ organizer_id, meeting }) => organizer_id === account.id && meeting.plan.own_room,
  );
  for (const series of all) {
    move(touch(series).meeting);
    // Nobody hears again of a series whose meetings are all over.
    if (!meetings.some(({ series_id }) => series_id === series.id)) continue;
    const event = eventOfSeries(data, series);
    for (const guest of series.guests) mailEvent(service, event, guest, 'change');
  }
  for (const meeting of meetings) {
    if (!isPlanned(meeting)) continue;
    move(touch(meeting));
    // The others have heard of the whole series.
    const guests = seriesOf(data, meeting)?.guests ?? [];
    for (const one of invitedApart(meeting, guests)) mailEvent(service, eventOf(meeting), one, 'change');
  }
}
