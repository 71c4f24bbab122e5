/*
 * Takes a phone number, has it called and shows how the call is going. `useDialOut` holds the
 * number, its validity, the progress and the error. `progress` decides what is drawn: while it is
 * unset there are the field and the call button, afterwards a status line and the button to hang
 * up. When the panel goes, the number is stored for the next time if the viewer agreed.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { LocalKeys } from '@/core/constants';
import { PhoneNumberUtils } from '@/core/phone';
import { Platform } from '@/core/platform';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { useSite } from '@/ui/contexts';
import { Checkbox } from '@/ui/form/Checkbox';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { PhoneNumberField } from './PhoneNumberField';
import { useDialOut } from './useDialOut';

type Props = {
  /** Called once the viewer is on the line. */
  onClose: () => void;
  /**
   * Without it there is no back button.
   */
  onGoBack?: () => void;
  /** The caller's tabs stand above. */
  showDialOut?: boolean;
  /**
   * Drawn only together with `showDialOut`.
   */
  addTabs?: () => ReactNode;
  /** The page around has a title and buttons of its own. */
  unsupportedBrowser?: boolean;
};

/** The service calls the viewer, who then listens and speaks on the phone. The content of a `Modal`. */
export function DialOutJoinPanel({
  onClose,
  onGoBack,
  showDialOut,
  addTabs,
  unsupportedBrowser = false,
}: Props) {
  const { display_name } = useSite();
  // The hook is given `onClose`, so the panel itself never decides that the viewer is connected.
  const { number, change, isValid, progress, errorId, call, hangUp } = useDialOut(onClose);
  const [isRemembered, setRemembered] = useState(true);
  // The clean-up below is made once, on the first render, and would see that render's values for
  // good. The ref is filled again on each render, so it reads the latest number and tick.
  const last = useRef({ number, isRemembered });
  last.current = { number, isRemembered };
  // With no dependencies this runs when the panel is taken away, which includes a change to the
  // other tab, and not at every key pressed.
  useEffect(
    () => () => {
      const { number: called, isRemembered: isKept } = last.current;
      if (isKept) Platform.setLocalValue(LocalKeys.DIAL_OUT_NUMBER, JSON.stringify(called));
    },
    [],
  );
  // For the status line alone; the field works with `number` itself. A number that can't be
  // formatted gives an empty text.
  const phoneNumber = PhoneNumberUtils.formatInternationalPhoneNumber(number.phone_number) ?? '';
  return (
    <>
      {!unsupportedBrowser && (
        <ModalHeader>
          <ModalTitle>
            <Text id="phone_join_modal.header.title" />
          </ModalTitle>
        </ModalHeader>
      )}
      <ModalBody className="stack">
        {showDialOut && addTabs?.()}
        <p>
          <Text id="phone_join_modal.body.use_phone" values={{ brand: display_name ?? '' }} />
        </p>
        {progress ? (
          <p className="lead fs-exclude" role="status">
            <Text id={`phone_join.dial_out_status.${progress}`} values={{ phoneNumber }} />
          </p>
        ) : (
          <>
            <PhoneNumberField
              id="mobilePhone"
              label="phone_join_modal.body.enter_number"
              value={number}
              onChange={change}
            />
            <Checkbox id="persistPhone" checked={isRemembered} onChange={() => setRemembered(!isRemembered)}>
              <Text id="phone_join_modal.body.remember_number" />
            </Checkbox>
          </>
        )}
        <Alert open={errorId !== undefined} type="error" message={errorId && <Text id={errorId} />} />
      </ModalBody>
      {!unsupportedBrowser && (
        <ModalFooter>
          {onGoBack && (
            <Button look="tertiary" onClick={onGoBack}>
              <Text id="buttons.back" />
            </Button>
          )}
          {progress ? (
            <Button look="error" onClick={hangUp}>
              <Text id="buttons.hang_up" />
            </Button>
          ) : (
            <Button disabled={!isValid} onClick={call}>
              <Text id="phone_join_modal.footer.call_join" />
            </Button>
          )}
        </ModalFooter>
      )}
    </>
  );
}
