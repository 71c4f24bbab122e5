/*
 * Turns one search hit into a line of people: the leader first, then others whose names carry
 * marks, then a count of the rest. Highlighted texts are traced back to participants, so that
 * somebody shown by name isn't counted again.
 */
import { Text } from '@/ui/text';
import { extractMarkedTerms, stripMarkTags } from '../past/markTags';
import type { SearchHit } from '../past/PastConference';
import { FoundWords } from './FoundWords';

/** Who led a past meeting, whom of the others a search has found, and how many there were besides. */
export function ParticipantsLine({ hit: { _source: source, highlight } }: { hit: SearchHit }) {
  const { participants } = source;
  // In a breakout room, or before their host came, people were among themselves.
  const leader = participants.find((one) => one.is_organizer) ?? participants[0];
  if (!leader) return <Text id="call_summary.no_attendees" />;
  // Without its marks, a highlight must equal a participant's name or email; if nobody fits, or no
  // term is marked in it, it is dropped.
  const found = (highlight['participants.name'] ?? []).flatMap((text) => {
    const name = stripMarkTags(text);
    const person = participants.find((one) => one.name === name || one.email === name);
    return person && extractMarkedTerms(text).length > 0 ? { text, person } : [];
  });
  const others = found.filter(({ person }) => person !== leader);
  // The leader is shown whether found or not, so one is taken off: of 6 people with 2 others
  // found, 3 remain for the suffix.
  const rest = participants.length - 1 - others.length;
  const foundLeader = found.find(({ person }) => person === leader);
  const you = (id: 'conference_item.organizer_you' | 'conference_item.participant_you', isFound: boolean) =>
    isFound ? (
      <mark>
        <Text id={id} />
      </mark>
    ) : (
      <Text id={id} />
    );
  return (
    <span className="fs-exclude">
      {leader.is_you ? (
        you('conference_item.organizer_you', foundLeader !== undefined)
      ) : (
        <FoundWords text={foundLeader?.text ?? leader.name} />
      )}
      {others.map(({ text, person }) => (
        <span key={text}>
          , {person.is_you ? you('conference_item.participant_you', true) : <FoundWords text={text} />}
        </span>
      ))}
      {rest > 0 && (
        <>
          {' '}
          <Text id="more_suffix" values={{ count: rest }} />
        </>
      )}
    </span>
  );
}
