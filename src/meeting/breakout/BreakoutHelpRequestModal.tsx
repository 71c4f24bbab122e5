/*
 * Shows a moderator the first unanswered call for help in the store, and turns their answer into
 * either a decline or a move to that room.
 */
import { dispatch, useStore } from '@/core/dispatcher';
import { goToRoom, InCallModalActions, ParticipantStore } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';
import { BreakoutStore } from './BreakoutStore';
import { roomPath } from './roomPath';

/** Tells a moderator that a room needs them. When several do, the next one asks after the answer. */
export function BreakoutHelpRequestModal() {
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // A room that asks again goes to the end: with calls from rooms 5 and 7, a second call from 5
  // puts 7 first.
  const call = useStore(BreakoutStore, () => BreakoutStore.getCalls()[0]);
  if (!isModerator || !call) return null;
  const { person, breakout } = call;
  // This takes the call out of the store, so the next one becomes first and the `key` gives it a
  // fresh dialog.
  const decline = () => dispatch({ type: 'BREAKOUT_HELP_DECLINED', breakoutId: breakout.id });
  const join = () => {
    // Joining dispatches no answer, so the dialog has to be hidden here.
    InCallModalActions.hideBreakoutHelpRequest();
    goToRoom(roomPath(breakout.id));
  };
  return (
    <ConfirmModal
      key={breakout.id}
      size="xsmall"
      title={<Text id="breakout.help_request_modal.title" />}
      cancel={<Text id="breakout.help_request_modal.cancel" />}
      onCancel={decline}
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
