/*
 * Takes the mailed code, sends it through `AccountActions.otpHandler` and shows the outcome as a
 * notice. Sending happens by itself when the row reports a complete code, or by submitting the
 * form. The outcome isn't read from the call but from events of the Account store. A request for a
 * new code uses the same action and the same closing event, where `new_otp` tells it apart.
 */
import { useEffect, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { OTP_CODE_LENGTH } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { pathInside } from '@/core/validation/pathInside';
import { Account, AccountActions } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { Text, useMessage } from '@/ui/text';
import { useTimedFlag } from '@/ui/useTimedFlag';
import { type CodeRow, OneTimeCodeInput } from './OneTimeCodeInput';

/**
 * Five minutes, counted from when the form appears; typing doesn't extend them.
 */
const RELOAD_MS = 300_000;
const RESEND_PAUSE_MS = 10_000;

/**
 * Shared by both buttons, since submitting and resending run through the same action.
 */
const phases = {
  storeToWatch: Account,
  loadingEvent: 'ACCOUNT_API_VERIFY_OTP_STARTING',
  loadingDoneEvent: 'ACCOUNT_API_VERIFY_OTP_DONE',
} as const;

/** Asks for the code that was mailed after the password. */
export function OtpForm() {
  const say = useMessage();
  const row = useRef<CodeRow>(null);
  const [code, setCode] = useState('');
  const [notice, setNotice] = useState<FormNotice>();
  const [isResendPaused, pauseResend] = useTimedFlag(RESEND_PAUSE_MS, true);
  // After a reload only the address still knows where the person wanted to go.
  const inAddress = pathInside(new URLSearchParams(useLocation().search).get('redirectTo'));
  // With `||`, an empty target in the store gives way to the address as well.
  const redirectTo = useStore(Account, Account.redirectTo) || inAddress;

  useEffect(() => {
    const timer = setTimeout(() => location.reload(), RELOAD_MS);
    // Without this, a form that has already gone would still reload the page.
    return () => clearTimeout(timer);
  }, []);

  useStore(Account, null, {
    event: 'ACCOUNT_API_VERIFY_OTP_DONE',
    // The default covers an event that brings no data.
    onEvent: ({ new_otp } = {}) => {
      if (!new_otp) return;
      // Must come before the notice: clearing runs `onChange`, which removes any notice, and in
      // the other order the success message would be wiped out.
      row.current?.clear();
      setNotice({ content: 'otp_form.otp_generate_success', type: 'success' });
    },
  });
  useStore(Account, null, {
    event: 'ERROR',
    onEvent: (error = 'errors.otp_handler.request_failure') => {
      setNotice({ content: error });
      // The digits stay, so that a single wrong one can be corrected. Moving the focus doesn't run
      // `onChange`, so the error stays too.
      row.current?.focus();
    },
  });

  const send = (entered: string) =>
    void AccountActions.otpHandler({ code: entered, ...(redirectTo && { redirectTo }) });
  const resend = () => {
    // The pause begins with the press, so it doesn't depend on how the request ends.
    pauseResend();
    void AccountActions.otpHandler({ generate_new_otp: true });
  };
  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={() => send(code)}>
      <h1 className="title">
        <Text id="otp_form.title" />
      </h1>
      <OneTimeCodeInput
        ref={row}
        length={OTP_CODE_LENGTH}
        allowedCharacters="numeric"
        ariaLabel={say('otp_form.title')}
        onChange={(entered, isComplete) => {
          setCode(entered);
          setNotice(undefined);
          // Passes `entered` and not `code`: the state changes with the next render, so at the
          // sixth digit `code` still holds five.
          if (isComplete) send(entered);
        }}
      />
      <LoadingButton
        id="submit"
        className={buttonClasses({ size: 'large', block: true })}
        text={<Text id="login_form.submit_button" />}
        loadingText={<Text id="buttons.loading" />}
        {...phases}
      />
      <LoadingButton
        id="resend"
        type="button"
        className={buttonClasses({ look: 'tertiary', size: 'large', block: true })}
        text={<Text id="otp_form.resend_otp_button" />}
        loadingText={<Text id="buttons.loading" />}
        {...phases}
        disabled={isResendPaused}
        onClick={resend}
      />
    </GuidedForm>
  );
}
