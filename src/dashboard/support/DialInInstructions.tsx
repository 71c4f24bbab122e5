/*
 * Renders the first two steps of calling in to the host's room: which number to dial, then which
 * codes to enter. Everything shown comes from a single read of `Account`, and both steps are built
 * from that read. The pin serves twice, in the phone link of the first step and as a row of the
 * second. The link to more numbers only calls back to the parent, which decides where that leads.
 */
import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberLink } from '@/dial-in-numbers';
import type { MessageId } from '@/locales';
import { PasscodeValue } from '@/meeting/access';
import { Account } from '@/session/account';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { InfoTip } from '@/ui/tooltip/InfoTip';
import { Step } from './Step';

type CodeProps = { label: MessageId; tip: MessageId; children: ReactNode };

/**
 * The value comes as children because it isn't always plain text: the access code and the pin are
 * strings to print, while the passcode is wrapped in `PasscodeValue`. The tip sits inside the
 * value's span, so it stays beside what it explains.
 */
const Code = ({ label, tip, children }: CodeProps) => (
  <p className="calling__code">
    <span className="small quiet">
      <Text id={label} />
    </span>
    <span className="calling__value fs-exclude">
      {children}
      <InfoTip text={tip} />
    </span>
  </p>
);

/** How the host calls in to their own meeting room. */
export function DialInInstructions({ showSupportDialInsTab }: { showSupportDialInsTab?: () => void }) {
  // The names on the left and the getters on the right are matched by position alone. A getter
  // added in the middle without its name at the same place would put, for example, the pin where
  // the access code belongs.
  const [number, rate, accessCode, pin, passcode] = useStore(Account, () => [
    Account.getPrimaryDialInNumberNumber(),
    Account.getPrimaryDialInThirdPartyRate(),
    Account.getAccessCode(),
    Account.getModeratorPin(),
    Account.getSecurityCode(),
  ]);
  // The access code has its row in every case; the rate, the pin and the passcode appear only when
  // the account has one. The step numbers are fixed at 1 and 2, and `SupportModal` goes on with 3,
  // so a step added here means renumbering there.
  return (
    <>
      <Step number={1} title="how_to_join.dial_number_shown_below">
        <p className="calling__code">
          <span className="small quiet">
            <Text id="how_to_join.dial" />
          </span>
          <span className="calling__value">
            <PhoneNumberLink number={number} pin={pin} />
            {rate && <span className="small quiet">{rate}</span>}
          </span>
        </p>
        <Link onClick={showSupportDialInsTab}>
          <Text id="support_modal.body.more_dialin_numbers" />
          <Icon name="arrow-right" size="small" />
        </Link>
      </Step>
      <Step number={2} title="how_to_join.enter_your_moderator_code">
        <Code
          label="how_to_join.participant_access_code"
          tip="how_to_join.participant_access_code_description"
        >
          {accessCode}
        </Code>
        {pin && (
          <Code label="how_to_join.moderator_access_code" tip="how_to_join.moderator_access_code_description">
            {pin}
          </Code>
        )}
        {passcode && (
          <div id="security_code">
            <Code label="how_to_join.shared_passcode" tip="how_to_join.shared_passcode_description">
              <PasscodeValue value={passcode} />
            </Code>
          </div>
        )}
      </Step>
    </>
  );
}
