import type { Service } from '../../../ground/service';
import { mainVisit } from '../breakout/mainVisit';
import { isModerator } from '../meetings/Participant';
import { follows, hears } from '../meetings/pushes';
import type { Visit } from '../meetings/visits';
import { type Launched, runningPoll } from './heldPolls';

/** The visits in which somebody is asked: in their meeting, and from a room beside it in the meeting itself too. */
export function visitsOf(service: Service, visit: Visit): readonly Visit[] {
  const main = mainVisit(service, visit);
  return main && follows(main) ? [visit, main] : [visit];
}

/** The running poll that somebody means, and their visit where it runs. */
export function findRunning(service: Service, visit: Visit, isMeant: (poll: Launched) => boolean) {
  for (const one of visitsOf(service, visit)) {
    const poll = runningPoll(one.meeting);
    if (poll && isMeant(poll)) return { visit: one, poll };
  }
  return undefined;
}

export const leads = (visit: Visit) => hears(visit) && isModerator(visit.participant);
