import { DoorPage } from '@/ui/frames/DoorPage';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { HomeButton } from './HomeButton';

/** The meeting goes on without those who come now. */
export const MeetingLockedPage = () => (
  <DoorPage
    sign={<Icon name="lock" size="large" />}
    title={<Text id="locked.heading" />}
    description={<Text id="locked.description" />}
  >
    <HomeButton guest="locked.guest" account="locked.has_account" />
  </DoorPage>
);
