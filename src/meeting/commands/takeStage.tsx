import { PhoneNumberDisplay } from '@/core/phone';
import { ParticipantStore, Presentations } from '@/meeting/state';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';

/** Whether a document is shown that the viewer may put away unasked: their own, or any for whoever leads. */
export function endsDocument(): boolean {
  if (!Presentations.isActive('document')) return false;
  const presenterId = Presentations.getPresenterId('document');
  const isOwn = presenterId === undefined || presenterId === ParticipantStore.getCurrent()?.id;
  return isOwn || ParticipantStore.isCurrentModerator();
}

function EndPresentationModal({ name, onConfirm }: { name: string; onConfirm: () => void }) {
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="end_presentation_modal.title" values={{ name }} />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={ModalActions.hide}
      confirm={<Text id="end_presentation_modal.confirm" />}
      onConfirm={() => {
        ModalActions.hide();
        onConfirm();
      }}
    >
      <Text id="end_presentation_modal.body" />
    </ConfirmModal>
  );
}

/** Shows something to all in place of what they see. Before it takes somebody else's document away, it asks. */
export function takeStage(show: () => void): void {
  const presenter = ParticipantStore.get(Presentations.getPresenterId('document'));
  if (presenter && !endsDocument()) {
    const name = PhoneNumberDisplay.displayCallerIdByRole(presenter, false);
    // while they were asked somebody else may have begun, about whom nobody has asked them yet
    const goOn = () => (Presentations.getPresenterId('document') === presenter.id ? show() : takeStage(show));
    ModalActions.show(<EndPresentationModal name={name} onConfirm={goOn} />);
  } else show();
}
