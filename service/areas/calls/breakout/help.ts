import type { Service } from '../../../ground/service';
import type { Meeting } from '../meetings/Meeting';
import { isModerator } from '../meetings/Participant';
import { arrivals, hears, tell } from '../meetings/pushes';
import { type Room, roomsOf } from './rooms';

/** Tells all who lead, wherever they are. */
function tellModerators(service: Service, primary: Meeting, name: string, content: object, except?: Room) {
  for (const meeting of [primary, ...(roomsOf(service, primary) ?? [])])
    if (meeting !== except) tell(service, meeting, name, content, isModerator);
}

export function askForHelp(
  service: Service,
  primary: Meeting,
  room: Room,
  { person_id, name }: NonNullable<Room['breakout']['help']>,
): void {
  room.breakout.help = { person_id, name };
  const { id, subject } = room;
  tellModerators(service, primary, 'breakout_help_request', { breakout: { id, subject }, person: { name } });
}

/** Whoever comes back from one room, or loads their page anew, hears of the others that still wait. */
export function repeatCalls(service: Service): void {
  arrivals.of(service).add((visit, push) => {
    if (!isModerator(visit.participant) || !hears(visit)) return;
    for (const { id, subject, breakout } of roomsOf(service, visit.meeting) ?? [])
      if (breakout.help)
        push({
          event: 'breakout_help_request',
          breakout: { id, subject },
          person: { name: breakout.help.name },
        });
  });
}

/** Ends a call for help: a moderator has come, or is needed no longer. */
export function endHelp(service: Service, primary: Meeting, room: Room): void {
  if (!room.breakout.help) return;
  room.breakout.help = null;
  const content = { breakout_conference_call_id: room.id };
  tellModerators(service, primary, 'breakout_cancel_help_request', content, room);
  tell(service, room, 'breakout_cancel_help_request', content);
}
