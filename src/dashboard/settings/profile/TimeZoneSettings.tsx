import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Text } from '@/ui/text';

/** Which zone the service uses for this person. It follows the device. */
export function TimeZoneSettings() {
  const zone = useStore(Account, Account.getTimeZone);
  return (
    <>
      <p className="quiet">
        <Text id="settings.time_zone.description" />
      </p>
      <dl className="field">
        <dt className="field__label">
          <Text id="settings.time_zone.your_time_zone" />
        </dt>
        <dd>{zone}</dd>
      </dl>
    </>
  );
}
