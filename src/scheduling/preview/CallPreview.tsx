/*
 * Turns the state that usePreview keeps into the body of a meeting's preview: a retry prompt or a
 * spinner while there is nothing to show, then the facts, the people and the agenda. A plain
 * meeting gets one list of people, while a webinar divides them between two tabs. The people are
 * left out altogether when the preview carries none, which is the case for anyone but the
 * organizer.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { AgendaText } from '@/meeting/access';
import { useAccount } from '@/ui/contexts';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { AddToCalendar } from './AddToCalendar';
import { ConferenceFacts } from './ConferenceFacts';
import { PeopleList } from './PeopleList';
import type { InvitedPerson, PreviewedConference } from './PreviewedConference';
import { Registrants } from './Registrants';
import type { Preview } from './usePreview';

/**
 * Streaming alone is enough, whatever the rsvp says. Without streaming, a person counts when there
 * is no rsvp and at least one answer, so an empty answers object (0 keys) doesn't make a
 * registrant.
 */
const isRegistrant = ({ rsvp, streaming, webinar_registration: answers }: InvitedPerson) =>
  Boolean(streaming || (!rsvp && answers && Object.keys(answers).length > 0));

type PeopleProps = { conference: PreviewedConference; people: readonly InvitedPerson[] };

/** A webinar's people: those who speak, and those who have registered to watch. */
function WebinarPeople({ conference, people }: PeopleProps) {
  const say = useMessage();
  const questions = conference.registration_questions ?? [];
  const registrants = people.filter(isRegistrant);
  // Read on the first render only; later changes to the questions don't move the tab. Without
  // questions the registrants' tab isn't drawn, so the start has to be the panelists.
  const [tab, setTab] = useState(questions.length > 0 ? 'registered_guest' : 'panelist');
  // The same test that PeopleList applies to its rows, so this number agrees with its unfiltered
  // list. That is why the list below can be handed all people rather than these. Someone with no
  // rsvp, no streaming and no answers is counted on neither tab.
  const panelists = people.filter(({ rsvp, streaming }) => rsvp && !streaming);
  return (
    <section>
      <Tabs
        initialTab={tab}
        aria-label={say('call_preview.attendees', { count: people.length })}
        onChange={setTab}
        end={
          tab === 'registered_guest' && (
            <ExternalLink
              id="webinarCSVExport"
              className="link small"
              download
              href={RequestHelper.getFullUrl(`/conf/webinar_registrants_to_csv/${conference.id}`)}
            >
              <Icon name="download" size="small" />
              <Text id="buttons.export_csv" />
            </ExternalLink>
          )
        }
      >
        <Tab name="panelist">
          <Text id="call_preview.webinar.panelist" values={{ count: panelists.length }} />
        </Tab>
        {questions.length > 0 && (
          <Tab name="registered_guest">
            <Text id="call_preview.webinar.registered_guest" values={{ count: registrants.length }} />
          </Tab>
        )}
      </Tabs>
      {tab === 'panelist' ? (
        <PeopleList people={people} conference={conference} />
      ) : (
        <Registrants questionIds={questions} people={registrants} />
      )}
    </section>
  );
}

function Description({ conference: { agenda } }: { conference: PreviewedConference }) {
  // Without an agenda the whole card goes, heading included.
  if (!agenda) return null;
  return (
    <section className="card">
      <h3 className="card__head strong">
        <Text id="call_preview.agenda" />
      </h3>
      <div className="small">
        <AgendaText agenda={agenda} />
      </div>
    </section>
  );
}

type Props = {
  preview: Preview | undefined;
  hasFailed: boolean | undefined;
  retry: () => void;
  /** Whether it is one meeting of a series. */
  recurring: boolean;
};

/** What a meeting's invitation tells: how people get in, who is invited, and what it is about. */
export function CallPreview({ preview, hasFailed, retry, recurring }: Props) {
  const { calendar_invites: hasInvites } = useAccount();
  const hasEpisodes = useStore(Features, () => Features.enabled('FEATURE_FLAG_EPISODE_SCHEDULER'));
  // The preview is tested before the failure: when a reload fails, usePreview keeps the earlier
  // preview beside hasFailed, and that one stays on screen instead of the error.
  if (!preview) return hasFailed ? <FetchFailed onRetry={retry} /> : <Loading centered delay={200} />;
  const { conference, people } = preview;
  const { is_webinar, participant } = conference;
  return (
    <>
      <section className="card">
        <ConferenceFacts conference={conference} />
        {!is_webinar && !hasInvites && !hasEpisodes && participant?.guid && (
          <AddToCalendar guid={participant.guid} recurring={recurring} />
        )}
      </section>
      {!people ? null : is_webinar ? (
        <WebinarPeople conference={conference} people={people} />
      ) : (
        <section className="card">
          <PeopleList
            people={people}
            conference={conference}
            title={(count) => <Text id="call_preview.attendees" values={{ count }} />}
          />
        </section>
      )}
      <Description conference={conference} />
    </>
  );
}
