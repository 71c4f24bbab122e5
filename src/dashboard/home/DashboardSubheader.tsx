/*
 * Draws the home page's head for phones: an optional way back, the title, and icon buttons for
 * joining and scheduling. DashboardMain renders it at every width and leaves the hiding to the
 * on-phone class, so its effect runs on wide screens too.
 */
import { useEffect } from 'react';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { showJoinModal } from '../join';
import { RedirectBackButton } from './RedirectBackButton';
import { schedulePath } from './ScheduleMeetingButton';

type Props = { isPormielStudio: boolean; returnUrl: string | null };

/** On a phone: the page's name, and the ways that have no room below. */
export function DashboardSubheader({ isPormielStudio, returnUrl }: Props) {
  const say = useMessage();
  // The effect does nothing on mount; it hands back ModalActions.hide as its cleanup. Leaving the
  // page thus closes an open dialog, such as the join dialog or the room details, which would
  // otherwise stay over the next page.
  useEffect(() => ModalActions.hide, []);
  const schedule = say('dashboard.schedule_meeting.schedule_button');
  return (
    <header className="page__head on-phone">
      <span className="line">
        {returnUrl && <RedirectBackButton url={returnUrl} compact />}
        <span className="strong">
          <Text id={isPormielStudio ? 'dashboard.studio.title' : 'dashboard.meetings.title'} />
        </span>
      </span>
      <span className="line">
        <IconButton
          icon="sign-in"
          label={say('dashboard.join_meeting.description')}
          onClick={showJoinModal}
        />
        <ScheduleLink
          id="schedule"
          pathname={schedulePath(isPormielStudio)}
          className={`${buttonClasses({ look: 'clear' })} button--icon`}
          aria-label={schedule}
          title={schedule}
        >
          <Icon name="calendar-plus" />
        </ScheduleLink>
      </span>
    </header>
  );
}
