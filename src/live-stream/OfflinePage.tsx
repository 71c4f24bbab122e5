/*
 * Stands in for the stream when there is none to show. A removed viewer, a meeting that is gone or
 * a call that isn't loaded gets a plain notice; otherwise the call record supplies the subject and
 * the organizer, and stateOf picks the message and, where it applies, the start time. Webinars
 * that aren't past add their agenda and a registration link if they have them.
 */
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import type { MessageId } from '@/locales';
import { AgendaText } from '@/meeting/access/AgendaText';
import { ConferenceCall, type ConferenceCallRecord } from '@/meeting/state';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { buttonClasses } from '@/ui/button/Button';
import { Door } from '@/ui/frames/Door';
import { DoorHost } from '@/ui/frames/DoorHost';
import { DoorPage } from '@/ui/frames/DoorPage';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';

type Props = {
  isWebinar: boolean;
  hasEnded: boolean;
  isRemoved: boolean;
  /** The service knows no such meeting, or not any more. */
  isGone: boolean;
};

/**
 * Compares calendar days in the viewer's time zone, so at 23:55 a start ten minutes after midnight
 * isn't today.
 */
const isToday = (time: string) => new Date(time).toDateString() === new Date().toDateString();

function stateOf(
  { is_past, start_time, end_time }: ConferenceCallRecord,
  { isWebinar, hasEnded }: Props,
): { text: MessageId; start?: string | null | undefined } {
  // For a webinar only is_past counts: a stream that stopped leaves the waiting text until the
  // record says it is over.
  if (isWebinar)
    return is_past
      ? { text: 'live_stream.webinar.webinar_has_ended' }
      : { text: 'live_stream.webinar.wait_to_start', start: start_time };
  if (hasEnded || is_past) return { text: 'live_stream.ended_message' };
  // Somebody's own room is open at any time: only a planned meeting has an end.
  if (!start_time || !end_time) return { text: 'live_stream.not_loaded' };
  // At 10:00, a start at 10:30 gives 'not_started' and one at 9:30 gives 'not_loaded'; both carry
  // the start time along.
  const isAhead = Date.parse(start_time) > Date.now();
  return { text: isAhead ? 'live_stream.not_started' : 'live_stream.not_loaded', start: start_time };
}

/** Before the stream, and after it: what people came for, and when it begins. */
export function OfflinePage(props: Props) {
  const { isWebinar, isRemoved, isGone } = props;
  const say = useMessage();
  const record = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded() ? ConferenceCall.get() : undefined,
  );
  // Removal takes precedence in the wording: a removed viewer reads that even if the meeting is
  // gone as well.
  if (!record || isRemoved || isGone)
    return (
      <DoorPage
        title={<Text id="live_stream.offline" />}
        description={<Text id={isRemoved ? 'live_stream.removed' : 'live_stream.not_loaded'} />}
      >
        <title>{say('live_stream.offline')}</title>
      </DoorPage>
    );
  const { subject, agenda, is_past, webinar_registration_url: registration } = record;
  const { organizer, organizer_picture_url: picture } = record;
  // Without a start the time line is left out, as for a meeting that has ended.
  const { text, start } = stateOf(record, props);
  return (
    <Door
      brand={<BrandLogo />}
      beside={organizer ? <DoorHost name={organizer} picture={picture} /> : undefined}
    >
      <title>{subject ?? say('live_stream.offline')}</title>
      <div className="stack stack--wide">
        <div className="stack">
          {subject && <h1 className="display fs-exclude">{subject}</h1>}
          <p className="lead" role="status">
            <Text id={text} />
          </p>
          {start && (
            <p className="quiet">
              <Text
                id="live_stream.webinar.start_time"
                values={{ start_time: getTime(start, isToday(start) ? 'h:mm A' : 'dddd, MMMM D, h:mm A') }}
              />
            </p>
          )}
        </div>
        {isWebinar && !is_past && agenda && <AgendaText agenda={agenda} />}
        {isWebinar && !is_past && registration && (
          <ExternalLink href={registration} className={buttonClasses({ size: 'large' })}>
            <Text id="button_bar.register" />
          </ExternalLink>
        )}
      </div>
    </Door>
  );
}
