import { ConfirmModal, ModalActions } from '../modal';

type Question = Pick<
  Parameters<typeof ConfirmModal>[0],
  'title' | 'confirm' | 'confirmType' | 'cancel' | 'size' | 'role' | 'children'
>;

/** Puts a question before the page; a dialog that is closed in any way but by its "yes" says no. */
export const askFirst = (question: Question) =>
  new Promise<boolean>((answer) => {
    ModalActions.show(
      <ConfirmModal
        size="xsmall"
        {...question}
        onCancel={() => ModalActions.hide()}
        onConfirm={() => {
          answer(true);
          ModalActions.hide();
        }}
        onUnmount={() => answer(false)}
      />,
    );
  });
