import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { otherAccessCodes } from '../../people/accounts/accessCodes';
import { findAccount } from '../../people/accounts/rights';
import { isDue, isOver, likingsOf, type Meeting, newMeeting } from './Meeting';

type Books = Pick<Service, 'data' | 'tables' | 'newId'>;

const digits = (code: unknown) => String(code ?? '').replace(/\D/g, '');

otherAccessCodes.add(({ meetings }, code) =>
  meetings.some(
    (meeting) =>
      !meeting.personal && !meeting.plan?.own_room && !isOver(meeting) && meeting.access_code === code,
  ),
);

/**
 * Which of the meetings that follow each other behind one code people mean now: the one that goes on, else the one that
 * is due, else the host's own room, which is always open, else the next one, else the last.
 */
function currentOf(meetings: readonly Meeting[], isOwnRoom: boolean, now = Date.now()): Meeting | undefined {
  const open = meetings.filter((meeting) => !isOver(meeting));
  const byStart = open
    .filter(({ personal }) => !personal)
    .sort((a, b) => a.start_time.localeCompare(b.start_time));
  return (
    open.findLast(({ started_at }) => started_at !== null) ??
    byStart.findLast((meeting) => isDue(meeting, now)) ??
    open.find(({ personal }) => personal) ??
    (isOwnRoom ? undefined : (byStart[0] ?? meetings.at(-1)))
  );
}

/** The meeting behind an access code; for somebody's own room the one that runs there, or a new one. */
export function meetingByCode({ data, tables, newId }: Books, code: unknown): Meeting | undefined {
  const wanted = digits(code);
  if (!wanted) throw new Refusal(400, 'An access code consists of digits.');
  const owner = data.accounts.find((account) => account.conference_code === wanted && !account.deleted_at);
  // A room in which nobody has been goes with its code, which its owner may have given up since.
  const isThere = (meeting: Meeting) =>
    !meeting.breakout &&
    (!meeting.personal ||
      (!isOver(meeting) && (meeting.started_at !== null || meeting.organizer_id === owner?.id)));
  const behind = data.meetings.filter((meeting) => meeting.access_code === wanted && isThere(meeting));
  const running = touch(currentOf(behind, owner !== undefined));
  // A room that nobody has been in yet follows its owner's changes, a new passcode above all.
  if (owner && running?.personal && !running.started_at) Object.assign(running, likingsOf(owner));
  if (running) return running;
  if (!owner) return tables.pastMeetings.last({ access_code: wanted })?.meeting;
  const meeting = newMeeting(owner, { id: newId(), personal: true });
  data.meetings.push(meeting);
  return meeting;
}

/** One that is over is found too, as it was at its end. */
export const meetingById = (
  { data, tables }: Pick<Service, 'data' | 'tables'>,
  id: unknown,
): Meeting | undefined =>
  touch(data.meetings.find((meeting) => String(meeting.id) === String(id))) ??
  tables.pastMeetings.get(Number(id))?.meeting;

/** Other areas add here what is only a date until somebody opens it. */
export const datesToOpen = new Set<
  (service: Service, account: Account, id: unknown) => Meeting | undefined
>();

/** The meeting that somebody asks for by its id: one of their series that is only a date so far is made now. */
export function meetingFor(service: Service, { accountId }: Session, id: unknown): Meeting | undefined {
  const found = meetingById(service, id);
  const account = found ? undefined : findAccount(service.data, accountId);
  if (account)
    for (const open of datesToOpen) {
      const opened = open(service, account, id);
      if (opened) return opened;
    }
  return found;
}
