import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { useHost } from '@/meeting/access/useHost';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { useAccount } from '@/ui/contexts';
import { Door } from '@/ui/frames/Door';
import { DoorHost } from '@/ui/frames/DoorHost';
import { Text } from '@/ui/text';

const LOOK_AGAIN_MS = 10_000;
const FORMAT = { weekday: true, date: true, time: true, timeZone: true };

type Props = {
  /** The hosts of a webinar are getting ready. */
  isPausedWebinar: boolean;
};

/** Waits with whoever is early, and opens the meeting by itself. */
export function MeetingNotOpenPage({ isPausedWebinar }: Props) {
  const { time_format_settings } = useAccount();
  const host = useHost();
  const [subject, start] = useStore(ConferenceCall, () => [
    ConferenceCall.get('subject'),
    ConferenceCall.get('start_time'),
  ]);
  useEffect(() => {
    const timer = setInterval(() => ConferenceCallActions.reload(), LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, []);
  return (
    <Door brand={<BrandLogo />} beside={host && <DoorHost {...host} />}>
      <h1 className="display fs-exclude">{subject}</h1>
      {start && (
        <p className="lead">
          <Text
            id="meeting_not_open.starts"
            values={{ time: getTime(start, FORMAT, null, time_format_settings) }}
          />
        </p>
      )}
      <p className="quiet" role="status">
        <Text id={isPausedWebinar ? 'meeting_not_open.webinar' : 'meeting_not_open.meeting'} />
      </p>
    </Door>
  );
}
