/*
 * Shows the viewer's name, picture and account standing, with the buttons that suit it. The
 * `Account` store decides between guest and account holder, while name, picture and email come in
 * as props, so the caller must keep these in step. A guest may be offered sign-in, though not
 * inside an iframe; an account holder may be offered sign-out and, outside the native app, a link
 * to the dashboard.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Account } from '@/session/account';
import { Avatar } from '@/ui/avatar/Avatar';
import { Button, buttonClasses } from '@/ui/button/Button';
import { useOrganization } from '@/ui/contexts';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { getDashboardUrl, signInAndReturn } from '@/ui/navigation';
import { Text } from '@/ui/text';

/**
 * A way left out removes its button, except that an organization's `openid_provider` brings
 * sign-in without `onSignIn`.
 */
export type AccountWays = {
  /** Each asks first: signing in or out leaves the meeting. */
  onSignIn?: () => void;
  onSignOut?: () => void;
};
type Props = AccountWays & {
  name: string;
  pictureUrl: string | null | undefined;
  email: string | null | undefined;
  /** Whether the viewer hasn't said yet who they are. */
  hasDefaultName: boolean;
};

/** The name and account with which the viewer takes part, and how to change that. */
export function AccountBox({ name, pictureUrl, email, hasDefaultName, onSignIn, onSignOut }: Props) {
  const isGuest = useStore(Account, Account.isGuest);
  const { openid_provider } = useOrganization();
  // With a provider this goes straight to sign-in and passes over `onSignIn`, and with it the
  // question that the caller would ask first.
  const signIn = openid_provider ? () => signInAndReturn(openid_provider) : onSignIn;
  // Stands in place of a default name, or as the note beside a guest's chosen one. The note is
  // dropped for default names, so the word doesn't appear twice.
  const guest = <Text id="conference_details.instructions.guest" />;
  return (
    <div className="person account-box">
      <Avatar name={name} src={pictureUrl} />
      <span className="person__name fs-exclude">
        {hasDefaultName ? guest : name}
        {!hasDefaultName && <span className="small quiet account-box__note">{isGuest ? guest : email}</span>}
      </span>
      <div className="line">
        {isGuest && signIn && !Platform.isIframe() && (
          <Button id="sign_in" look="tertiary" size="small" onClick={signIn}>
            <Text id="buttons.sign_in" />
          </Button>
        )}
        {!isGuest && onSignOut && (
          <Button id="sign_out" look="tertiary" size="small" onClick={onSignOut}>
            <Text id="buttons.sign_out" />
          </Button>
        )}
        {!isGuest && !Platform.isNativeApp() && (
          <ExternalLink
            id="dashboard"
            className={buttonClasses({ look: 'tertiary', size: 'small' })}
            href={getDashboardUrl()}
            target="_blank"
          >
            <Text id="buttons.go_to_dashboard" />
          </ExternalLink>
        )}
      </div>
    </div>
  );
}
