/*
 * Shows the invited people with a select that narrows them by their rsvp. The chosen filter yields
 * two sets: one that is counted for the title and the select's label, and a smaller one that is
 * drawn as rows. Both are worked out anew on each render, so the filter is the only state.
 */
import { type ReactNode, useState } from 'react';
import { RSVP_FILTERS, type RsvpFilter } from '@/core/constants';
import { Person } from '@/ui/avatar/Person';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Colon, Text, useMessage } from '@/ui/text';
import type { InvitedPerson, PreviewedConference } from './PreviewedConference';

type Props = {
  people: readonly InvitedPerson[];
  /**
   * Needed here for the personal passcodes alone.
   */
  conference: PreviewedConference;
  /** With how many are counted. */
  title?: (count: number) => ReactNode;
};

/** Who is invited, and who will come. */
export function PeopleList({ people, conference, title }: Props) {
  const say = useMessage();
  const [filter, setFilter] = useState<RsvpFilter>('all');
  // The count takes in people who get no row. Of five people, one streaming and one without an
  // rsvp, 'all' counts five while three are listed. The notice for an empty list goes by the rows,
  // so it can appear beside a count above zero.
  const counted = filter === 'all' ? people : people.filter(({ rsvp }) => rsvp === filter);
  const listed = counted.filter(({ rsvp, streaming }) => rsvp && !streaming);
  return (
    <>
      <header className="card__head">
        <h3 className="strong">{title?.(counted.length)}</h3>
        <NativeSelect
          className="button--small"
          aria-label={say('call_preview.attendees', { count: counted.length })}
          value={filter}
          onChange={({ target }) => setFilter(target.value as RsvpFilter)}
        >
          {RSVP_FILTERS.map((one) => (
            <option key={one} value={one}>
              {say(`rsvp_status.${one}`)}
            </option>
          ))}
        </NativeSelect>
      </header>
      {listed.length === 0 && (
        <p className="quiet small">
          <Text id="call_preview.no_participants_found" />
        </p>
      )}
      <ul className="fs-exclude">
        {listed.map(({ id, name = '', picture_url, person, rsvp }) => {
          // The passcodes are keyed by the person's id as text, not by the id of the participant
          // that serves as the row's key.
          const passcode = conference.unique_passcodes?.[String(person?.id)];
          return (
            <li key={id}>
              <Person
                name={name}
                src={picture_url}
                note={
                  <>
                    {person?.email}
                    {passcode && (
                      <>
                        <br />
                        <Text id="call_preview.participant.unique_passcode" />
                        <Colon />
                        {passcode}
                      </>
                    )}
                  </>
                }
              >
                <span className="small quiet">{rsvp && <Text id={`rsvp_status.${rsvp}`} />}</span>
              </Person>
            </li>
          );
        })}
      </ul>
    </>
  );
}
