import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../meetings/Meeting';
import { ownVisit, type Visit } from '../meetings/visits';
import { isLaunched, launchedPolls, pollDocument, preparedPolls, withOwnVote } from './heldPolls';
import { NewPoll, type Prepared, preparedPoll } from './NewPoll';
import { leads } from './pollVisits';

const About = z.object({ conference_call_id: z.number() });
const Sharing = z.object({ show_everyone_results: z.boolean() });

type ById = { Params: { id: string } };

/** Changes of polls that are prepared, and of who sees the results. `tell` shows a meeting what is new. */
export function servePolls(service: Service, tell: (meeting: Meeting) => void): void {
  const { http, newId } = service;

  /** The meeting that the request names, for its moderators. */
  function leading(session: Session, body: unknown): Visit {
    const visit = ownVisit(service, session, About.parse(body).conference_call_id);
    if (!leads(visit)) throw new Refusal(403, 'Only a moderator can do that.');
    return visit;
  }
  function change(meeting: Meeting, id: number, to: (poll: Prepared) => Prepared[]): void {
    if (!meeting.plan || !preparedPolls(meeting).some((poll) => poll.id === id))
      throw new Refusal(404, 'There is no such poll to change.');
    const polls = meeting.plan.polls.flatMap((poll) => (poll.id === id ? to(poll) : poll));
    // the other meetings of a series keep theirs
    meeting.plan = { ...meeting.plan, polls, sequence: meeting.plan.sequence + 1 };
    tell(meeting);
  }

  http.put<ById>('/poll_questions/:id', ({ session, body, params }) => {
    const { meeting, participant } = leading(session, body);
    const id = Number(params.id);
    const launched = launchedPolls(meeting).find((poll) => poll.id === id);
    if (launched) {
      // people have answered what they read
      launched.show_everyone_results = Sharing.parse(body).show_everyone_results;
      tell(meeting);
    } else change(meeting, id, () => [preparedPoll({ ...NewPoll.parse(body), id }, newId)]);
    const [poll] = [...preparedPolls(meeting), ...launchedPolls(meeting)].filter((one) => one.id === id);
    // whoever leads now may have voted before
    const own = isLaunched(poll!) ? poll.votes[participant.id] : undefined;
    return withOwnVote(pollDocument(meeting, poll!, true), participant, own);
  });

  http.delete<ById>('/poll_questions/:id', ({ session, body, params }) => {
    const id = Number(params.id);
    change(leading(session, body).meeting, id, () => []);
    return { id };
  });
}
