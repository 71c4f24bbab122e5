/*
 * Lists what notifications need on this device and offers the button that asks for them. The
 * permission and the person's own wish come from NotificationPermissionStore and are read again on
 * its change event, so an answer given elsewhere redraws the panel. The button works through
 * NotificationPermission. Which parts appear depends on the permission, the wish, a running
 * request and whether the page sits in a frame.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Toggle } from '@/ui/form/Toggle';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { NotificationPermission } from './NotificationPermission';
import { NotificationPermissionStore } from './NotificationPermissionStore';
import { withdrawOffer } from './offerNotifications';
import './notification-settings.css';

/** Something that notifications need, and whether it is there; nothing while nobody has decided. */
function Need({ text, isMet }: { text: MessageId; isMet: boolean | undefined }) {
  const say = useMessage();
  // Undefined is kept apart from false: it gives a question mark without a title, while true and
  // false give a sign titled yes or no.
  return (
    <li className="line">
      {isMet === undefined ? (
        <Icon name="question" size="small" />
      ) : (
        <Icon name={isMet ? 'check' : 'remove'} size="small" title={say(isMet ? 'yes' : 'no')} />
      )}
      <Text id={text} />
    </li>
  );
}

/** Whether this device shows notifications, and the way to switch them on, also for who said no before. */
export function NotificationSettingsPanel() {
  // The permission is read from the browser and isn't part of the store's state, so the event is
  // what brings a new value here.
  const [permission, isWanted] = useStore(
    NotificationPermissionStore,
    () => [NotificationPermissionStore.getPermission(), NotificationPermissionStore.isNotificationWanted()],
    { event: 'NOTIFICATION_PERMISSION_CHANGE' },
  );
  // Keeps the button in place with its loading look while the request runs, even if wish and
  // permission both turn positive meanwhile.
  const [isAsking, setAsking] = useState(false);
  useEffect(withdrawOffer, []);

  const enable = async () => {
    setAsking(true);
    // The wish is dealt with apart from the permission: after an earlier no, a granted permission
    // alone brings no news.
    NotificationPermission.toggleWantedPreference();
    await NotificationPermission.requestPermission();
    setAsking(false);
  };
  const isAllowed = permission === 'granted';
  /** Inside another site's page browsers refuse by themselves: a window of our own can still ask. */
  const isRefused = permission === 'denied' && !Platform.isIframe();
  // Granted and wanted shows the list of kinds alone; granted but unwanted shows the button as
  // well; undecided shows the button alone; denied shows the refusal, or inside a frame the
  // button.
  return (
    <>
      <p className="quiet">
        <Text id="settings.notifications.description" />
      </p>
      <ul className="notification-needs stack stack--tight">
        <Need text="settings.notifications.support" isMet={Platform.isNotificationSupported()} />
        <Need text="settings.notifications.support_push" isMet={Platform.isPushNotificationsSupported()} />
        <Need
          text="settings.notifications.permission"
          isMet={permission === 'default' ? undefined : isAllowed}
        />
      </ul>
      {isRefused && (
        <p>
          <Text id="settings.notifications.disallowed" />
        </p>
      )}
      {!isRefused && (isAsking || !isWanted || !isAllowed) && (
        <div className="stack">
          <p>
            <Text id="settings.notifications.enable.description" />
          </p>
          <div className="line">
            <LoadingButton
              type="button"
              loading={isAsking}
              text={
                <>
                  <Icon name="bell" size="small" />
                  <Text
                    id="settings.notifications.enable"
                    values={{
                      icon: Platform.isIframe() ? <Icon name="external-link" size="small" inline /> : '',
                    }}
                  />
                </>
              }
              onClick={() => void enable()}
            />
          </div>
        </div>
      )}
      {isAllowed && (
        <fieldset className="stack stack--tight" disabled>
          <legend className="strong">
            <Text id="settings.notifications.notify.description" />
          </legend>
          {(['messages', 'meeting_requests'] as const).map((kind) => (
            <Toggle key={kind} checked disabled onChange={() => undefined}>
              <Text id={`settings.notifications.notify.${kind}`} />
            </Toggle>
          ))}
        </fieldset>
      )}
    </>
  );
}
