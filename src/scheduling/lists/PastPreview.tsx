import { Paths } from '@/core/constants';
import { AgendaText } from '@/meeting/access';
import { Person } from '@/ui/avatar/Person';
import { buttonClasses } from '@/ui/button/Button';
import { Card } from '@/ui/card/Card';
import { Panel } from '@/ui/frames/Panel';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import type { PastConference } from '../past/PastConference';
import { MeetingSpan } from '../preview';
import { PastActions } from './PastConferenceItem';

/** A past meeting beside the list: when it was, who was there, and what it was about. */
export const PastPreview = ({ conference, close }: { conference: PastConference; close: () => void }) => (
  <Panel title={<MeetingSpan conference={conference} />} onClose={close}>
    <div className="opened">
      <h2 className="title fs-exclude">{conference.subject}</h2>
      <div className="line line--wrap">
        {!conference.source && (
          <Link to={`${Paths.DASHBOARD_SUMMARY}/${conference.id}`} className={buttonClasses({})}>
            <Text id="call_summary.tabs.summary" />
          </Link>
        )}
        <PastActions conference={conference} onDeleted={close} inWords />
      </div>
    </div>
    <Card title={<Text id="call_preview.attendees" values={{ count: conference.participants.length }} />}>
      {conference.participants.length === 0 && (
        <p className="small quiet">
          <Text id="call_summary.no_attendees" />
        </p>
      )}
      <ul className="fs-exclude">
        {conference.participants.map(({ name, email, is_you, picture_url }, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two people can have one name, and a past meeting's list stays as it is
          <li key={place}>
            <Person name={name} src={picture_url} note={email}>
              {is_you && (
                <span className="small quiet">
                  <Text id="conference_item.organizer_you" />
                </span>
              )}
            </Person>
          </li>
        ))}
      </ul>
    </Card>
    {conference.agenda && (
      <Card title={<Text id="call_preview.agenda" />}>
        <div className="small">
          <AgendaText agenda={conference.agenda} />
        </div>
      </Card>
    )}
  </Panel>
);
