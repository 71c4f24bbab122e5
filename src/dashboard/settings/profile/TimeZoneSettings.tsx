import { getZoneName } from '@/core/formats';
import { Text } from '@/ui/text';

/** The time zone that the service uses for this person: always the device's, which it is told of. */
export const TimeZoneSettings = () => (
  <>
    <p className="quiet">
      <Text id="settings.time_zone.description" />
    </p>
    <dl className="field">
      <dt className="field__label">
        <Text id="settings.time_zone.your_time_zone" />
      </dt>
      <dd>{getZoneName(Date.now(), null, 'long')}</dd>
    </dl>
  </>
);
