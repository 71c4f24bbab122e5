/*
 * Opens the access code dialog from a button, or through showJoinModal for callers that bring a
 * control of their own.
 */
import { Button } from '@/ui/button/Button';
import { ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { JoinByAccessCodeModal } from './JoinByAccessCodeModal';

export const showJoinModal = () => ModalActions.show(<JoinByAccessCodeModal />);

/** Asks for the access code of another meeting. */
export const JoinConferenceButton = () => (
  <Button look="tertiary" size="large" icon="sign-in" onClick={showJoinModal}>
    <Text id="dashboard.join_meeting.join" />
  </Button>
);
