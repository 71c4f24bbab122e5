/*
 * Shows a viewer the state of the webinar whose pin is in the address. The pin and an optional
 * participant key go into the request, and the record that comes back decides between the notice
 * that it has ended, a link to register, a button to join and a note to wait. A record or path
 * that is not a webinar's gets the offline text instead.
 */
import { useLocation, useParams } from 'react-router';
import { Paths } from '@/core/constants';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Button, buttonClasses } from '@/ui/button/Button';
import { Door } from '@/ui/frames/Door';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text, useMessage } from '@/ui/text';
import { useWebinar } from './useWebinar';

/** So often somebody who waits is told whether it has begun. */
const LOOK_MS = 10_000;

/** The place of those who watch: it waits with them until the webinar begins, and lets them in. */
export function WebinarPage() {
  const say = useMessage();
  const { pin = '' } = useParams();
  const { pathname, search } = useLocation();
  // `get` returns null for a missing key. As undefined it drops out when `useWebinar` turns the
  // parameters into JSON, so no empty key is sent.
  const participant_key = new URLSearchParams(search).get('participant_key') ?? undefined;
  const { webinar, hasFailed } = useWebinar(
    `/livestream/${encodeURIComponent(pin)}/fetch`,
    { participant_key },
    ({ is_past, is_active }) => (is_past || is_active ? 0 : LOOK_MS),
  );
  if (!webinar && !hasFailed) return <LoadingScreen />;

  // Both have to hold: the path of the viewer and the flag on the record.
  const isWebinar = pathname.startsWith(Paths.WEBINAR_VIEWER) && webinar?.is_webinar;
  // The empty object lets the names be read while there is no record; the title then falls back to
  // the offline text. Further down the order of the cases matters: the end goes before
  // registration, and registration before joining, so a running webinar with a registration
  // address still shows the link to register.
  const { subject, start_time, is_past, is_active, webinar_registration_url: registration } = webinar ?? {};
  return (
    <Door brand={<BrandLogo />}>
      <title>{subject ?? say('live_stream.offline')}</title>
      {isWebinar ? (
        <div className="stack stack--wide">
          <div className="stack">
            <h1 className="display">{subject}</h1>
            {!is_past && <p className="strong">{getTime(start_time, 'dddd, MMMM D YYYY h:mm A z')}</p>}
          </div>
          {is_past ? (
            <p role="status">
              <Text id="live_stream.webinar.webinar_has_ended" />
            </p>
          ) : registration ? (
            <ExternalLink href={registration} className={buttonClasses({ size: 'large' })}>
              <Text id="button_bar.register" />
            </ExternalLink>
          ) : is_active ? (
            <Button look="accent" size="large" block onClick={() => RequestHelper.goToCall(pin)}>
              <Text id="upcoming_conferences.join_now" />
            </Button>
          ) : (
            <p className="quiet" role="status">
              <Text id="live_stream.webinar.wait_to_start" />
            </p>
          )}
        </div>
      ) : (
        <div className="stack">
          <h1 className="display">
            <Text id="live_stream.offline" />
          </h1>
          <p>
            <Text id="live_stream.not_loaded" />
          </p>
        </div>
      )}
    </Door>
  );
}
