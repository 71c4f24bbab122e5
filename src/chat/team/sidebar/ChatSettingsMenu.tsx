/*
 * Shows the name it is given as a button that opens a menu for pausing notifications. The
 * account's pause end, followed by `useIsPaused`, decides the icon, the tooltip and whether the
 * menu offers to resume. The choices for a length, for tomorrow and for resuming go straight to
 * `AccountActions.pauseNotifications`; the custom one opens a dialog instead.
 */
import { DATE_TIME_ABBREVIATED } from '@/core/constants';
import { getRelativeTime, getTime } from '@/core/formats';
import { AccountActions } from '@/session/account';
import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { late } from '@/ui/loading/late';
import { Menu, MenuItem, MenuSection } from '@/ui/menu';
import { ModalActions } from '@/ui/modal';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { useIsPaused } from '@/ui/time/useIsPaused';

// It brings a calendar along.
const PauseNotificationsModal = late(
  async () => (await import('./PauseNotificationsModal')).PauseNotificationsModal,
);

const MINUTES = [30, 60, 120];

/**
 * Zero minutes is how the menu ends a running pause, so 0 must not be filtered out here.
 */
const pause = (minutes: number) => void AccountActions.pauseNotifications({ minutes });

/**
 * Nine o'clock on the next calendar day, in the browser's own time zone. `setDate` carries over
 * the end of a month: on 31 January, day 32 becomes 1 February. Chosen at 01:00, it still means
 * the following day, 32 hours ahead.
 */
function pauseUntilMorning(): void {
  const until = new Date();
  until.setDate(until.getDate() + 1);
  until.setHours(9, 0, 0, 0);
  void AccountActions.pauseNotifications({ until });
}

/** The company's name; opens what gives some quiet. */
export function ChatSettingsMenu({ name }: { name: string }) {
  const say = useMessage();
  const { notification_paused_until: end, time_format_settings: settings } = useAccount();
  const isPaused = useIsPaused(end);
  // One text with two uses: the button's tooltip during a pause, and a heading in the menu either
  // way.
  const state = isPaused
    ? say('notification.paused', { time: getTime(end, DATE_TIME_ABBREVIATED, null, settings) })
    : say('notification.pause');
  // The labels are worked out from the current time at each drawing: 30 gives a moment 1,800,000
  // ms ahead, which `getRelativeTime` puts into words.
  const durations = MINUTES.map((minutes) => (
    <MenuItem key={minutes} onAction={() => pause(minutes)}>
      {say('notification.pause.duration', {
        duration: getRelativeTime(Date.now() + minutes * 60_000, true),
      })}
    </MenuItem>
  ));
  return (
    <PopoverAnchor placement="bottom start">
      <button
        type="button"
        className="talk__place"
        title={isPaused ? state : say('dashboard.navbar.menu.settings')}
      >
        <b className="strong">{name}</b>
        <Icon
          name={isPaused ? 'bell-slash' : 'chevron-down'}
          size="small"
          title={isPaused ? state : undefined}
        />
      </button>
      <Menu>
        {isPaused && (
          <MenuSection title={state}>
            <MenuItem onAction={() => pause(0)}>{say('notification.resume')}</MenuItem>
          </MenuSection>
        )}
        <MenuSection title={isPaused ? <Text id="notification.change" /> : state}>
          {durations}
          <MenuItem onAction={pauseUntilMorning}>{say('notification.pause.tomorrow_9')}</MenuItem>
          <MenuItem onAction={() => ModalActions.show(<PauseNotificationsModal />)}>
            {say('notification.pause.custom')}
          </MenuItem>
        </MenuSection>
      </Menu>
    </PopoverAnchor>
  );
}
