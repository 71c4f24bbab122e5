/*
 * Links to the scheduling page, styled as a large button, with the path chosen by whether this is
 * a studio.
 */
import { Paths } from '@/core/constants';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { buttonClasses } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';

/**
 * Exported apart from the button, so that other links to scheduling can choose the same path.
 */
export const schedulePath = (isPormielStudio: boolean) =>
  isPormielStudio ? Paths.SCHEDULE_STUDIO : Paths.SCHEDULE;

export const ScheduleMeetingButton = ({ isPormielStudio = false }: { isPormielStudio?: boolean }) => (
  <ScheduleLink
    pathname={schedulePath(isPormielStudio)}
    className={buttonClasses({ look: 'tertiary', size: 'large' })}
  >
    <Icon name="calendar-plus" />
    <Text id="dashboard.schedule_meeting.schedule_button" />
  </ScheduleLink>
);
