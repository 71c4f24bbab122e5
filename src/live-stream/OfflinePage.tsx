import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { AgendaText } from '@/meeting/access/AgendaText';
import { ConferenceCall } from '@/meeting/state';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { buttonClasses } from '@/ui/button/Button';
import { Door } from '@/ui/frames/Door';
import { DoorHost } from '@/ui/frames/DoorHost';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';

type Props = { isWebinar: boolean; hasEnded: boolean; isRemoved: boolean };

const isToday = (time: string) => new Date(time).toDateString() === new Date().toDateString();

/** Before the stream, and after it. */
export function OfflinePage({ isWebinar, hasEnded, isRemoved }: Props) {
  const say = useMessage();
  const record = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded() ? ConferenceCall.get() : undefined,
  );
  const { id, subject, agenda, start_time, is_past, webinar_registration_url: registration } = record ?? {};
  const { organizer, organizer_picture_url: picture } = record ?? {};
  const title = <title>{subject ?? say('live_stream.offline')}</title>;
  if (!isWebinar || isRemoved || (id === undefined && !start_time))
    return (
      <Door brand={<BrandLogo />}>
        {title}
        <div className="stack" role="status">
          <h1 className="display">
            <Text id="live_stream.offline" />
          </h1>
          <p className="lead">
            <Text
              id={
                isRemoved
                  ? 'live_stream.removed'
                  : hasEnded
                    ? 'live_stream.ended_message'
                    : 'live_stream.not_loaded'
              }
            />
          </p>
        </div>
      </Door>
    );
  const start = start_time && getTime(start_time, isToday(start_time) ? 'h:mm A' : 'dddd, MMMM D, h:mm A');
  return (
    <Door
      brand={<BrandLogo />}
      beside={organizer ? <DoorHost name={organizer} picture={picture} /> : undefined}
    >
      {title}
      <div className="stack stack--wide">
        <div className="stack">
          {subject && <h1 className="display">{subject}</h1>}
          <p className="lead" role="status">
            <Text
              id={is_past ? 'live_stream.webinar.webinar_has_ended' : 'live_stream.webinar.wait_to_start'}
            />
          </p>
          {!is_past && start && (
            <p className="quiet">
              <Text id="live_stream.webinar.start_time" values={{ start_time: start }} />
            </p>
          )}
        </div>
        {!is_past && agenda && <AgendaText agenda={agenda} />}
        {!is_past && registration && (
          <ExternalLink href={registration} className={buttonClasses({ size: 'large' })}>
            <Text id="button_bar.register" />
          </ExternalLink>
        )}
      </div>
    </Door>
  );
}
