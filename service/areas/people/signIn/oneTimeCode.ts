import { randomInt } from 'node:crypto';
import { OTP_CODE_LENGTH, OtpSetting } from '../../../../src/core/constants';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { same } from '../../../ground/Tokens';
import { wordsFor } from '../../../mails';
import type { Account } from '../accounts/Account';
import { findCompany } from '../organizations/Company';

declare module '../../../ground/Sessions' {
  interface Session {
    /** The password was right, the mailed code is still to come. Until then this is a guest. */
    codeOwed?: {
      accountId: number;
      /** The address that it went to. */
      email?: string;
      remember: boolean;
      mac: string;
      end: number;
      tries: number;
    };
  }
}

const MINUTES = 10;
const MOST_TRIES = 5;
const WRONG = 'The code is wrong or has expired.';

/**
 * Whether a password alone is not enough. The site's rule holds for everybody, and only where it leaves the choice open
 * does the company's; where that does as well, each owner decides.
 */
export function needsCode(service: Service, account: Account): boolean {
  const site = service.data.site.otp_setting;
  const rule =
    site === OtpSetting.OPTIONAL ? findCompany(service, account.organization_id).otp_setting : site;
  return rule === OtpSetting.ENABLED || (rule === OtpSetting.OPTIONAL && account.otp_enabled);
}

/** Mails a new code; the one before is good no longer. The session keeps no code, only what recognises it. */
export function mailCode(service: Service, session: Session, account: Account, remember: boolean) {
  const { limits, tokens, mailbox } = service;
  limits.count(`codes mailed to account ${account.id}`, 10, 3600);
  const code = String(randomInt(10 ** OTP_CODE_LENGTH)).padStart(OTP_CODE_LENGTH, '0');
  session.codeOwed = {
    accountId: account.id,
    email: account.person.email,
    remember,
    mac: tokens.mac('one-time code', `${session.key}:${code}`),
    end: Date.now() + MINUTES * 60_000,
    tries: 0,
  };
  const words = wordsFor(service, account);
  mailbox.send({
    to: account.person.email,
    subject: words.securityCode(code),
    text: `${words.hello(account.person.name)}\n\n${words.enterCode(code, MINUTES)}`,
  });
}

/** Whether the sign-in waits for a code. Once that has expired the next person finds the form for their password. */
export const owesCode = ({ codeOwed }: Session, now = Date.now()) =>
  codeOwed !== undefined && codeOwed.end > now;

/** The owner of the code, once; refuses a wrong, an old and a much tried one alike. */
export function redeemCode({ limits, tokens }: Service, session: Session, code: string) {
  const owed = session.codeOwed;
  if (!owed) throw new Refusal(401, WRONG);
  limits.count(`codes tried for account ${owed.accountId}`, 20, 3600);
  owed.tries += 1;
  const isRight = same(tokens.mac('one-time code', `${session.key}:${code}`), owed.mac);
  if (!isRight || owed.tries > MOST_TRIES || owed.end < Date.now()) throw new Refusal(401, WRONG);
  delete session.codeOwed;
  return owed;
}
