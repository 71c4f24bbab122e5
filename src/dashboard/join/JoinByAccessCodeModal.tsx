/*
 * Asks for an access code, has it checked and goes to the meeting only if the check succeeds. The
 * form's submit and the screen sharing option both run through join, which differs only in the
 * options it is given. The dialog stays open while the check runs and after a failure, so that the
 * code can be corrected. The camera checkbox is separate from this: it writes a device setting at
 * once, even if nobody joins.
 */
import { type FormEvent, useState } from 'react';
import { Platform } from '@/core/platform';
import { sanitizePin } from '@/core/validation';
import { MediaDeviceActions } from '@/media/devices';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Checkbox } from '@/ui/form/Checkbox';
import { TextField } from '@/ui/form/TextField';
import { useAccessCode } from '@/ui/form/useAccessCode';
import { Icon } from '@/ui/icon/Icon';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { MeetingOptionsPopover } from './MeetingOptionsPopover';
import { goToMeeting, type JoinOptions } from './startOptions';
import { useJoinSettings } from './useJoinSettings';

/** Leads into another meeting, once the service knows its access code. */
export function JoinByAccessCodeModal() {
  const say = useMessage();
  const [code, setCode] = useState('');
  // Holds a message id rather than words, so the text is looked up when it is rendered. Undefined
  // means that there is nothing to report.
  const [fault, setFault] = useState<'errors.verify_pin.get' | 'errors.verify_pin.unchecked'>();
  // Narrows whatever error arrives to two messages: the one for a wrong code is kept, and
  // everything else becomes "unchecked", so a network failure isn't reported as a bad code.
  const { enter, isChecking } = useAccessCode((error) =>
    setFault(error === 'errors.verify_pin.get' ? error : 'errors.verify_pin.unchecked'),
  );
  const { joinWithCamera } = useJoinSettings();

  const join = (options: JoinOptions) => {
    // An earlier failure would otherwise stay on display while the new check runs.
    setFault(undefined);
    // The callback uses the code it is handed and not the state, because the field can still be
    // edited during the check. If 0012 was checked and the field has since become 001299, the call
    // opens with 0012.
    void enter(code, (checked) => {
      ModalActions.hide();
      goToMeeting(checked, options);
    });
  };
  const submit = (event: FormEvent) => {
    // Without this the browser would submit the form itself and load a page, which would cut off
    // the check.
    event.preventDefault();
    join({ skipJoin: true });
  };
  // Judged after sanitizing, so input that leaves no usable character counts as empty although the
  // field shows something. It disables the main button, the options button and the option in the
  // popover alike.
  const isEmpty = sanitizePin(code) === '';
  return (
    <Modal size="xsmall" onClose={ModalActions.hide}>
      <form className="stack" onSubmit={submit}>
        <ModalHeader>
          <ModalTitle>
            <Text id="dashboard.join_meeting.description" />
          </ModalTitle>
        </ModalHeader>
        <ModalBody className="stack">
          <TextField
            name="pin"
            type="tel"
            inputMode="numeric"
            autoComplete="off"
            className="fs-exclude"
            label={<Text id="access_code_form.access_code.placeholder" />}
            value={code}
            onChange={({ target }) => {
              setCode(target.value);
              // The message belongs to the code that was checked, so it goes as soon as the text
              // changes.
              setFault(undefined);
            }}
            error={fault && <Text id={fault} />}
          />
          <Checkbox
            id="joinWithCamera"
            checked={joinWithCamera}
            onChange={() => MediaDeviceActions.setJoinWithCamera(!joinWithCamera, true)}
          >
            <Text id="dashboard.meeting_popover.join_with_video" />
          </Checkbox>
        </ModalBody>
        <ModalFooter>
          <Button look="tertiary" onClick={ModalActions.hide}>
            <Text id="buttons.cancel" />
          </Button>
          <div className="split">
            <LoadingButton
              disabled={isEmpty}
              text={<Text id="dashboard.join_meeting.join" />}
              loading={isChecking}
            />
            {Platform.canShareScreen() && (
              <PopoverAnchor>
                <button
                  type="button"
                  id="join-meeting-options"
                  className="button button--primary"
                  aria-label={say('aria-label.join_options')}
                  disabled={isEmpty}
                >
                  <Icon name="chevron-down" size="small" />
                </button>
                <MeetingOptionsPopover
                  type="join"
                  disabled={isEmpty}
                  onScreenShare={() => join({ joinScreenShare: true })}
                />
              </PopoverAnchor>
            )}
          </div>
        </ModalFooter>
      </form>
    </Modal>
  );
}
