import { dispatch } from '@/core/dispatcher';
import { validateCompanyName, validateEmail, validateName, validatePassword } from '@/core/validation';
import type { AccountStep } from './SignUpStore';

/** Each step's values are looked at as soon as they are entered, by the rules that hold at the end. */
export const SignUpActions = Object.freeze({
  /** Answers with what is wrong; nothing is kept then. */
  storeAccount(account: AccountStep) {
    const error =
      validateName(account.name) ?? validateEmail(account.email) ?? validateCompanyName(account.company);
    if (!error) dispatch({ type: 'SIGN_UP_ACCOUNT', ...account });
    return error;
  },
  storePassword(password: string) {
    const error = validatePassword(password);
    if (!error) dispatch({ type: 'SIGN_UP_PASSWORD', password });
    return error;
  },
  storeSubdomain: (subdomain: string) => dispatch({ type: 'SIGN_UP_SUBDOMAIN', subdomain }),
});
