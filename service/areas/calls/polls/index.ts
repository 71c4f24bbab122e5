import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { defineArea } from '../../../ground/area';
import type { Subscriber } from '../../../ground/Cable';
import { meetingHas } from '../../people/features';
import type { Meeting } from '../meetings/Meeting';
import { isWatching } from '../meetings/onAir';
import { planChanges } from '../meetings/planChanges';
import { follows, participantChanges } from '../meetings/pushes';
import { type Visit, visitByToken } from '../meetings/visits';
import { launchedPolls, mayVote, preparedPolls, runningPoll } from './heldPolls';
import { type Prepared, preparedPoll, QuickPoll } from './NewPoll';
import { findRunning, leads, visitsOf } from './pollVisits';
import { servePolls } from './servePolls';
import { type Seen, showPolls } from './showPolls';

/** The most polls of one meeting, which is more than anybody asks. */
const MOST = 200;
/** When hundreds vote at once, the others see it in steps. */
const STEP_MS = 200;

const Named = z.object({ id: z.number() });
const Ended = z.object({ question_id: z.number() });
const Vote = z.object({ poll_answer_id: z.number() });

/** Questions to everybody in a meeting. Each page is told as much of them as the person in front of it may know. */
export default defineArea({
  start(service) {
    const { cable, newId } = service;

    function tell(meeting: Meeting): void {
      const seen: Seen = new Map();
      for (const subscriber of channel.subscribers)
        if (visitsOf(service, subscriber.who).some((one) => one.meeting === meeting))
          showPolls(service, subscriber, seen);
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

    /** Only one poll runs at a time: the second moderator sees the first one's. */
    function launch({ who }: Subscriber<Visit>, poll: Prepared | undefined): boolean {
      const { meeting } = who;
      if (!poll || runningPoll(meeting) || launchedPolls(meeting).length >= MOST) return false;
      meeting.polls = [...launchedPolls(meeting), { ...poll, active: true, votes: {} }];
      tell(meeting);
      return true;
    }

    const channel = cable.channel<Visit>('PollChannel', {
      admit: ({ participant_token }) => visitByToken(service, participant_token),
      joined: (subscriber) => showPolls(service, subscriber, new Map()),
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
          const found = findRunning(service, who, ({ id }) => id === question_id);
          if (!found || !leads(found.visit)) return false;
          found.poll.active = false;
          tell(found.visit.meeting);
          return true;
        },
        submit_participant_poll_answer(subscriber, sent) {
          const { poll_answer_id } = Vote.parse(sent);
          const { who } = subscriber;
          const found = findRunning(service, who, ({ answers }) =>
            answers.some(({ id }) => id === poll_answer_id),
          );
          if (!found) return false;
          const { meeting, participant } = found.visit;
          // nobody votes whom the others don't see
          const isThere = who.participant.inside > 0 || isWatching(who.meeting, who.participant);
          if (!isThere || !follows(found.visit) || !mayVote(participant)) return false;
          found.poll.votes[participant.id] = poll_answer_id;
          showPolls(service, subscriber, new Map());
          tellSoon(meeting);
          return true;
        },
      },
    });

    servePolls(service, tell);

    // Whoever was let in, or leads from now on, may know more; others less.
    participantChanges.of(service).add((meeting, changed) => {
      for (const subscriber of channel.subscribers) {
        const { who } = subscriber;
        if (who.meeting === meeting && changed.includes(who.participant))
          showPolls(service, subscriber, new Map());
      }
    });
    planChanges.of(service).add(tell);
  },
});
