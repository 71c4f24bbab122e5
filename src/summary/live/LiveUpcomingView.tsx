/*
 * Lays out the page of a meeting that isn't over: subject and time in the head, the bar for
 * joining below, and the agenda if there is one. It holds no state and asks for nothing itself;
 * the summary and the reader's role come from the caller, so a refreshed summary shows up here
 * through a new `data`.
 */
import { AgendaText } from '@/meeting/access';
import { MeetingSpan } from '@/scheduling/preview';
import { Card } from '@/ui/card/Card';
import { Page, PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import type { CallSummary } from '../state';
import { LiveJoinBar } from './LiveJoinBar';

type Props = { data: CallSummary; isGuest: boolean; isOrganizer: boolean };

/** A meeting that is on, or still to come: there is nothing to look back on, but a way in. */
export function LiveUpcomingView({ data, isGuest, isOrganizer }: Props) {
  const { subject, start_time, end_time, agenda, primary_dialin_number } = data;
  return (
    <Page kind="narrow">
      <PageHead
        title={<span className="fs-exclude">{subject}</span>}
        note={<MeetingSpan conference={{ start_time, end_time }} />}
      />
      <LiveJoinBar
        conferenceCall={data}
        dialInNumber={primary_dialin_number}
        isGuest={isGuest}
        isOrganizer={isOrganizer}
      />
      {agenda && (
        <Card title={<Text id="call_summary.agenda" />}>
          <AgendaText agenda={agenda} />
        </Card>
      )}
    </Page>
  );
}
