import { useStore } from '@/core/dispatcher';
import { goToRoom, InCallModalActions, ParticipantStore } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';
import type { HelpRequest } from './BreakoutRoom';
import { roomPath } from './roomPath';

const { hideBreakoutHelpRequest: hide } = InCallModalActions;

/** Tells a moderator that a room needs them. */
export function BreakoutHelpRequestModal({ person, breakout }: HelpRequest) {
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  if (!isModerator) return null;
  const join = () => {
    hide();
    goToRoom(roomPath(breakout.id));
  };
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="breakout.help_request_modal.title" />}
      cancel={<Text id="breakout.help_request_modal.cancel" />}
      onCancel={hide}
      confirm={<Text id="breakout.help_request_modal.confirm" />}
      onConfirm={join}
    >
      <p className="fs-exclude">
        <Text
          id="breakout.help_request_modal.description"
          values={{ participant: person.name, breakout: breakout.subject }}
        />
      </p>
    </ConfirmModal>
  );
}
