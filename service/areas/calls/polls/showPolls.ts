import type { Subscriber } from '../../../ground/Cable';
import type { Service } from '../../../ground/service';
import { isModerator } from '../meetings/Participant';
import { follows } from '../meetings/pushes';
import type { Visit } from '../meetings/visits';
import {
  type HeldPoll,
  isLaunched,
  launchedPolls,
  type PollDocument,
  pollDocument,
  preparedPolls,
  withOwnVote,
} from './heldPolls';
import { visitsOf } from './pollVisits';

/** What is the same for many pages, made once. */
export type Seen = Map<string, { document: PollDocument; text: string }>;

/** What each page was last told, by the poll's id. */
const told = new WeakMap<Subscriber<Visit>, Map<number, string>>();

const pollsFor = (service: Service, visit: Visit): readonly (readonly [Visit, HeldPoll])[] => [
  ...(isModerator(visit.participant) ? preparedPolls(visit.meeting) : []).map(
    (poll) => [visit, poll] as const,
  ),
  ...visitsOf(service, visit).flatMap((one) =>
    launchedPolls(one.meeting).map((poll) => [one, poll] as const),
  ),
];

/** Shows a page the polls that are new or changed for it, as far as the person in front of it may know them. */
export function showPolls(service: Service, subscriber: Subscriber<Visit>, seen: Seen): void {
  const { who, push } = subscriber;
  if (!follows(who)) return;
  const before = told.get(subscriber);
  const now = pollsFor(service, who).map(([{ meeting, participant }, poll]) => {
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
