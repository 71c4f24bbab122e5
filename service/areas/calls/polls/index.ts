import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { defineArea } from '../../../ground/area';
import type { Subscriber } from '../../../ground/Cable';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import { meetingHas } from '../../people/features';
import { mainVisit } from '../breakout/mainVisit';
import type { Meeting } from '../meetings/Meeting';
import { isModerator } from '../meetings/Participant';
import { planChanges } from '../meetings/planChanges';
import { follows, hears, participantChanges } from '../meetings/pushes';
import { ownVisit, type Visit, visitByToken } from '../meetings/visits';
import {
  type HeldPoll,
  isLaunched,
  type Launched,
  launchedPolls,
  mayVote,
  type PollDocument,
  pollDocument,
  preparedPolls,
  runningPoll,
  withOwnVote,
} from './heldPolls';
import { NewPoll, type Prepared, preparedPoll, QuickPoll } from './NewPoll';

/** More than anybody asks in one meeting. */
const MOST = 200;
/** When hundreds vote at once, the others see it in steps. */
const STEP_MS = 200;

const Named = z.object({ id: z.number() });
const Ended = z.object({ question_id: z.number() });
const Vote = z.object({ poll_answer_id: z.number() });
const About = z.object({ conference_call_id: z.number() });
const Sharing = z.object({ show_everyone_results: z.boolean() });

type ById = { Params: { id: string } };
/** What is the same for many, made once. */
type Seen = Map<string, { document: PollDocument; text: string }>;

/** Questions to everybody in a meeting. Each page is told as much of them as the person in front of it may know. */
export default defineArea({
  start(service) {
    const { http, cable, newId } = service;

    /** What each page was last told, by the poll's id. */
    const told = new WeakMap<Subscriber<Visit>, Map<number, string>>();
    /** Where somebody is asked: in their meeting, and from a room beside it in the meeting itself too. */
    const visitsOf = (visit: Visit): readonly Visit[] => {
      const main = mainVisit(service, visit);
      return main && follows(main) ? [visit, main] : [visit];
    };
    const pollsFor = (visit: Visit): readonly (readonly [Visit, HeldPoll])[] => [
      ...(isModerator(visit.participant) ? preparedPolls(visit.meeting) : []).map(
        (poll) => [visit, poll] as const,
      ),
      ...visitsOf(visit).flatMap((one) => launchedPolls(one.meeting).map((poll) => [one, poll] as const)),
    ];
    /** Where the poll runs that somebody means. */
    const findRunning = (visit: Visit, isMeant: (poll: Launched) => boolean) => {
      for (const one of visitsOf(visit)) {
        const poll = runningPoll(one.meeting);
        if (poll && isMeant(poll)) return { visit: one, poll };
      }
      return undefined;
    };

    function show(subscriber: Subscriber<Visit>, seen: Seen): void {
      const { who, push } = subscriber;
      if (!follows(who)) return;
      const before = told.get(subscriber);
      const now = pollsFor(who).map(([{ meeting, participant }, poll]) => {
        // whoever leads a room beside the meeting doesn't lead the meeting
        const leads = isModerator(participant);
        const key = `${poll.id} ${leads}`;
        let common = seen.get(key);
        if (!common) {
          const document = pollDocument(meeting, poll, leads);
          common = { document, text: JSON.stringify(document) };
          seen.set(key, common);
        }
        const own = isLaunched(poll) ? poll.votes[participant.id] : undefined;
        return { id: poll.id, own, document: common.document, text: `${own} ${common.text}` };
      });
      told.set(subscriber, new Map(now.map(({ id, text }) => [id, text])));
      const records = now
        .filter(({ id, text }) => before?.get(id) !== text)
        .map(({ document, own }) => withOwnVote(document, who.participant, own));
      // a page that was away for a while may hold some that are gone
      if (!before) push({ event: 'ALL', records });
      else if (records.length > 0) push({ records });
      const gone = [...(before?.keys() ?? [])].filter((id) => !now.some((poll) => poll.id === id));
      if (gone.length > 0) push({ event: 'DELETE', records: gone.map((id) => ({ id })) });
    }

    function tell(meeting: Meeting): void {
      const seen: Seen = new Map();
      for (const subscriber of channel.subscribers)
        if (visitsOf(subscriber.who).some((one) => one.meeting === meeting)) show(subscriber, seen);
    }
    const due = new Set<Meeting>();
    function tellSoon(meeting: Meeting): void {
      if (due.has(meeting)) return;
      due.add(meeting);
      setTimeout(() => {
        due.delete(meeting);
        tell(meeting);
      }, STEP_MS).unref();
    }

    const leads = (visit: Visit) => hears(visit) && isModerator(visit.participant);

    /** One at a time: whoever comes second sees the first one's. */
    function launch({ who }: Subscriber<Visit>, poll: Prepared | undefined): boolean {
      const { meeting } = who;
      if (!poll || runningPoll(meeting) || launchedPolls(meeting).length >= MOST) return false;
      meeting.polls = [...launchedPolls(meeting), { ...poll, active: true, votes: {} }];
      tell(meeting);
      return true;
    }

    const channel = cable.channel<Visit>('PollChannel', {
      admit: ({ participant_token }) => visitByToken(service, participant_token),
      joined: (subscriber) => show(subscriber, new Map()),
      performs: {
        create_and_start_poll: (subscriber, sent) =>
          leads(subscriber.who) &&
          meetingHas(service, subscriber.who.meeting, FeatureType.POLL) &&
          launch(subscriber, preparedPoll(QuickPoll.parse(sent), newId)),
        // as it is kept, since the page's own copy may be an old one, and whatever the plan is by now
        start_poll(subscriber, sent) {
          const { id } = Named.parse(sent);
          const { who } = subscriber;
          return (
            leads(who) &&
            launch(
              subscriber,
              preparedPolls(who.meeting).find((poll) => poll.id === id),
            )
          );
        },
        end_poll({ who }, sent) {
          const { question_id } = Ended.parse(sent);
          const found = findRunning(who, ({ id }) => id === question_id);
          if (!found || !leads(found.visit)) return false;
          found.poll.active = false;
          tell(found.visit.meeting);
          return true;
        },
        submit_participant_poll_answer(subscriber, sent) {
          const { poll_answer_id } = Vote.parse(sent);
          const { who } = subscriber;
          const found = findRunning(who, ({ answers }) => answers.some(({ id }) => id === poll_answer_id));
          if (!found) return false;
          const { meeting, participant } = found.visit;
          if (!follows(found.visit) || !mayVote(participant)) return false;
          found.poll.votes[participant.id] = poll_answer_id;
          show(subscriber, new Map());
          tellSoon(meeting);
          return true;
        },
      },
    });

    /** The meeting that the request names, for those who lead it. */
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

    // Whoever was let in, or leads from now on, may know more; others less.
    participantChanges.of(service).add((meeting, changed) => {
      for (const subscriber of channel.subscribers) {
        const { who } = subscriber;
        if (who.meeting === meeting && changed.includes(who.participant)) show(subscriber, new Map());
      }
    });
    planChanges.of(service).add(tell);
  },
});
