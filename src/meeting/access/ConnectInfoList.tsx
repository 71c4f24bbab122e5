/*
 * Lists the number to dial and then the codes, in one of two forms. With a show key it gives that
 * key and the signed-in viewer's own PIN from `Account`; without one, the access code and, if
 * passed, the moderator PIN. The shared passcode follows in both.
 */
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Text } from '@/ui/text';
import { InfoTip } from '@/ui/tooltip/InfoTip';
import { DetailRow } from './DetailParts';
import { DialInNumber } from './DialInNumber';
import { PasscodeValue } from './PasscodeValue';

/**
 * `isForOthers` follows from `moderatorPin` unless it is passed: a PIN of `1234` alone makes it
 * true, an explicit false still wins. It changes only labels and tips, not which codes appear.
 */
type Props = {
  accessCode: string | undefined;
  /** The PIN that moderators have. */
  moderatorPin?: string | undefined;
  /** The list is for those who are invited, not for the viewer's own way in. */
  isForOthers?: boolean;
  /**
   * Decides alone whether the passcode row appears; a `securityCode` without it is ignored.
   */
  isSecured: boolean;
  /**
   * May be missing in a secured meeting: the row then says that a passcode is active, without
   * showing it.
   */
  securityCode: string | undefined;
  /** Off where nobody can call in. */
  dialInInstructions: boolean;
  /** The key of the show that the meeting belongs to. */
  showOriginalKey?: string | null | undefined;
};

/** What to dial and what to key in, in this order. */
export function ConnectInfoList({
  accessCode,
  moderatorPin,
  isForOthers = Boolean(moderatorPin),
  isSecured,
  securityCode,
  dialInInstructions,
  showOriginalKey,
}: Props) {
  // Guests have no PIN of their own here. This differs from `moderatorPin`, which the caller
  // supplies and which the show form doesn't use.
  const ownPin = useStore(Account, () => (Account.isGuest() ? undefined : Account.getPersonModeratorPin()));
  // Has to come after the hook above, because React needs the same hooks to run in each render.
  if (!dialInInstructions) return null;
  return (
    <dl className="connect-info">
      <DetailRow labelId="how_to_join.dial">
        <DialInNumber className="strong" />
      </DetailRow>
      {showOriginalKey ? (
        <>
          <DetailRow labelId="how_to_join.show_id" contentClass="strong">
            {showOriginalKey}
          </DetailRow>
          <DetailRow labelId="how_to_join.pin">{ownPin}</DetailRow>
        </>
      ) : (
        <>
          <DetailRow
            labelId={isForOthers ? 'how_to_join.access_code' : 'how_to_join.enter_access_code'}
            contentClass="strong"
          >
            {accessCode}
            <InfoTip
              text={
                isForOthers
                  ? 'how_to_join.participant_access_code_description'
                  : 'how_to_join.access_code_description'
              }
            />
          </DetailRow>
          {moderatorPin && (
            <DetailRow labelId="how_to_join.moderator_access_code">
              {moderatorPin}
              <InfoTip text="how_to_join.moderator_access_code_description" />
            </DetailRow>
          )}
        </>
      )}
      {isSecured && (
        <DetailRow labelId="how_to_join.shared_passcode">
          {securityCode ? (
            <PasscodeValue value={securityCode} />
          ) : (
            <Text id="how_to_join.shared_passcode.active" />
          )}
          <InfoTip text="how_to_join.shared_passcode_description" />
        </DetailRow>
      )}
    </dl>
  );
}
