/*
 * Renders buttons that open three kinds of dialog, next to a popover and a tooltip. Each dialog
 * has a function that builds its element on click and hands it to `show`, and its buttons close it
 * again through `hide`. The component keeps no state of its own, so which dialog is open is not
 * known here. The popover and the tooltip get no handlers from this code; they wrap or sit beside
 * the button they belong to.
 */
import { Button } from '../button/Button';
import { IconButton } from '../button/IconButton';
import { Card } from '../card/Card';
import { Checkbox } from '../form/Checkbox';
import {
  AlertModal,
  ConfirmModal,
  Modal,
  ModalActions,
  ModalBody,
  ModalFooter,
  ModalHeader,
  ModalTitle,
} from '../modal';
import { Popover, PopoverAnchor, PopoverBody, PopoverHeader } from '../popover';
import { Tooltip } from '../tooltip/Tooltip';

/**
 * Taken out of the object, both are called without it as `this`. `hide` is passed by reference
 * below, so it runs on a click and not while a dialog is being built.
 */
const { show, hide } = ModalActions;

/**
 * The input and the checkbox are uncontrolled: what is typed or ticked stays in the DOM, and both
 * footer buttons just close the dialog.
 */
const join = () =>
  show(
    <Modal size="xsmall" onClose={hide}>
      <ModalHeader>
        <ModalTitle>Join another meeting</ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <input
          className="field__input"
          inputMode="numeric"
          placeholder="Enter access code"
          aria-label="Access code"
        />
        <Checkbox defaultChecked>Join with video on</Checkbox>
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={hide}>
          Cancel
        </Button>
        <Button onClick={hide}>Join</Button>
      </ModalFooter>
    </Modal>,
  );

/**
 * Confirming and cancelling both end in `hide`, so no host is removed from any list.
 */
const remove = () =>
  show(
    <ConfirmModal
      size="small"
      title="Delete host"
      cancel="Cancel"
      onCancel={hide}
      confirm="Delete host"
      confirmType="error"
      onConfirm={hide}
    >
      Jonas Weber can no longer start meetings. This cannot be undone.
    </ConfirmModal>,
  );

/**
 * An alert has a single way out here, onCancel, where the question above has two.
 */
const warn = () =>
  show(
    <AlertModal
      style="error"
      title="The meeting has ended"
      message="The connection to the room was lost."
      code={42}
      onCancel={hide}
    />,
  );

export function Floating() {
  return (
    <Card title="Dialogs, popovers and tooltips">
      <div className="line line--wrap">
        <Button look="tertiary" onClick={join}>
          Dialog
        </Button>
        <Button look="tertiary" onClick={remove}>
          Question
        </Button>
        <Button look="tertiary" onClick={warn}>
          Alert
        </Button>
        <PopoverAnchor>
          <Button look="tertiary">Popover</Button>
          <Popover>
            <PopoverHeader>Product weekly</PopoverHeader>
            <PopoverBody>
              <p className="quiet">482 119 305</p>
              <p>+1 415 555 0112</p>
            </PopoverBody>
          </Popover>
        </PopoverAnchor>
        <Tooltip component="Copies the meeting's address" placement="top">
          <IconButton icon="copy" label="Copy link" />
        </Tooltip>
      </div>
    </Card>
  );
}
