/*
 * Shows a crossed-out bell to people whom notifications wouldn't reach. In the phone shell the
 * push plugin is asked for its permission, and the button leads to the notification settings. In a
 * browser NotificationPermissionStore decides, and the button opens the settings panel in a
 * popover.
 */
import { useCallback, useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { NativeShellHelpers, Platform } from '@/core/platform';
import { NotificationPermissionStore, NotificationSettingsPanel } from '@/notifications';
import { IconButton } from '@/ui/button/IconButton';
import { PageVisibilityWatcher } from '@/ui/layout/PageVisibilityWatcher';
import { Popover, PopoverAnchor, PopoverBody } from '@/ui/popover';
import { useMessage } from '@/ui/text';

const LOOK = { icon: 'bell-slash', className: 'talk__warning' } as const;

function PhoneWarning() {
  const say = useMessage();
  // Assumes permission until the plugin answers, so that no warning flashes up on mounting.
  // Without a push plugin it stays that way.
  const [isAllowed, setAllowed] = useState(true);
  // Runs on mounting and again whenever the page becomes visible, since the permission can be
  // changed elsewhere in between. The stable callback keeps the effect from running after each
  // render.
  const check = useCallback(async () => {
    const plugin = NativeShellHelpers.getPlugin('push');
    // A check that rejects counts as not allowed, so the warning appears.
    if (plugin) setAllowed(await plugin.hasPermission().catch(() => false));
  }, []);
  useEffect(() => void check(), [check]);
  return (
    <>
      <PageVisibilityWatcher onVisible={check} />
      {!isAllowed && (
        <IconButton
          {...LOOK}
          label={say('settings.notifications.enable.description')}
          onClick={() => NativeShellHelpers.switchToNotificationSettings()}
        />
      )}
    </>
  );
}

function BrowserWarning() {
  const say = useMessage();
  // Both are needed: a granted permission with notifications unwanted still brings the warning.
  const isReached = useStore(
    NotificationPermissionStore,
    () =>
      NotificationPermissionStore.getPermission() === 'granted' &&
      NotificationPermissionStore.isNotificationWanted(),
    { event: 'NOTIFICATION_PERMISSION_CHANGE' },
  );
  if (isReached) return null;
  const label = say('settings.notifications.enable.description');
  // Where the browser can't notify there is nothing to set, so the button only carries the label
  // and opens no panel.
  if (!Platform.isNotificationSupported()) return <IconButton {...LOOK} label={label} disabled />;
  return (
    <PopoverAnchor>
      <IconButton {...LOOK} label={label} />
      <Popover size="small">
        <PopoverBody className="stack">
          <NotificationSettingsPanel />
        </PopoverBody>
      </Popover>
    </PopoverAnchor>
  );
}

/** A warning for people who wouldn't hear of new messages. */
export const NotificationsWarning = () => (Platform.isPhoneShell() ? <PhoneWarning /> : <BrowserWarning />);
