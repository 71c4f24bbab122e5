import { useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sanitizePin } from '@/core/validation';
import { Account, AccountActions, type AccountError } from '@/session/account';

/**
 * Gives the function that goes to the meeting of an access code once the service knows it. The code is remembered
 * here: the field may hold another one when the answer comes.
 */
export function useAccessCode(onFault: (error: AccountError) => void): (code: string) => void {
  const asked = useRef<string>(undefined);
  useStore(Account, null, {
    event: 'ACCOUNT_VERIFY_PIN',
    onEvent: () => {
      if (asked.current !== undefined) RequestHelper.goToCall(asked.current);
      asked.current = undefined;
    },
  });
  useStore(Account, null, {
    event: 'ACCOUNT_VERIFY_PIN_FAILED',
    onEvent: (error = 'errors.verify_pin.get') => {
      asked.current = undefined;
      onFault(error);
    },
  });
  return (code) => {
    if (asked.current !== undefined) return;
    asked.current = sanitizePin(code);
    void AccountActions.verifyPin(asked.current);
  };
}
