import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

const CALENDARS = {
  google: 'add_to_calendar.google',
  mac: 'add_to_calendar.mac',
  outlook: 'add_to_calendar.outlook',
  yahoo: 'add_to_calendar.yahoo',
} as const satisfies Record<string, MessageId>;

type Props = {
  /** Names a participant, and with them the meeting. */
  guid: string;
  /** Puts the whole series into the calendar. */
  recurring?: boolean;
};

/** Puts a meeting into the calendar that somebody uses. */
export const AddToCalendar = ({ guid, recurring = false }: Props) => (
  <p className="links small">
    <span className="quiet">
      <Text id="add_to_calendar.title" />
    </span>
    {Object.entries(CALENDARS).map(([calendar, name]) => (
      <ExternalLink
        key={calendar}
        target="_blank"
        href={RequestHelper.getFullUrl(
          `/conf/add_to_calendar/${encodeURIComponent(guid)}/${calendar}${recurring ? '?series=true' : ''}`,
        )}
      >
        <Text id={name} />
      </ExternalLink>
    ))}
  </p>
);
