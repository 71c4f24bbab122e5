/*
 * Draws the page with the name field, the host if one is known, and a link to sign in where that
 * is offered. It judges nothing itself: the typed name goes up through onSubmit, and the caller
 * answers with a notice that comes back in as a prop. The button comes from the caller as children
 * and has to stay inside the form, or it would no longer submit it.
 */
import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { useOrganization, useSite } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Door } from '@/ui/frames/Door';
import { DoorHost, type Host } from '@/ui/frames/DoorHost';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Link } from '@/ui/link/Link';
import { signInAndReturn } from '@/ui/navigation';
import { Text } from '@/ui/text';

/** The id of the field. */
export const GUEST_NAME = 'guest-name';

type Props = {
  /**
   * Undefined where no host is known: nothing is drawn beside the form then, and the heading gets
   * an empty name.
   */
  host: Host | undefined;
  notice: FormNotice | undefined;
  /**
   * Takes undefined as well, so that a notice can be withdrawn.
   */
  onNotice: (notice: FormNotice | undefined) => void;
  /**
   * Only what the field starts with. Later typing isn't reported; the text is read from the form's
   * entries on submit.
   */
  defaultValue?: string | undefined;
  /**
   * Gets the text as it was typed, up to 100 characters and possibly empty. Trimming and refusing
   * are the caller's part.
   */
  onSubmit: (name: string) => void;
  /** The button that sends it. */
  children: ReactNode;
};

/** The page on which guests say who they are. */
export function GuestNameForm({ host, notice, onNotice, defaultValue, onSubmit, children }: Props) {
  const { display_name } = useSite();
  const { openid_provider } = useOrganization();
  // Inside an iframe the link is left out whatever the flag says. Following Features lets the link
  // appear or go when the flags change.
  const offersSignIn = useStore(
    Features,
    () => !Platform.isIframe() && Features.enabled('FEATURE_FLAG_SHOW_LOGIN'),
  );
  return (
    <Door brand={<BrandLogo />} beside={host && <DoorHost {...host} />}>
      <h1 className="display fs-exclude">
        <Text id="login_modal.header.subject" values={{ name: host?.name ?? '' }} />
      </h1>
      <GuidedForm
        className="login-form stack"
        notice={notice}
        onNotice={onNotice}
        onSubmit={(entries) => onSubmit(String(entries.get('name')))}
      >
        <TextField
          label={<Text id="login_modal.body.enter_your_name" />}
          id={GUEST_NAME}
          name="name"
          className="fs-exclude"
          autoComplete="name"
          maxLength={100}
          defaultValue={defaultValue}
          autoFocus={Platform.isAutoFocusAllowed()}
        />
        {children}
      </GuidedForm>
      {offersSignIn && (
        <UiMapElement id={UI_MAP_IDS.LOGIN__JOIN_AS_GUEST_LOGIN_LINK}>
          <p>
            <Text id="login_modal.body.have_an_account" />{' '}
            <Link id="login_modal_sign_in" onClick={() => signInAndReturn(openid_provider)}>
              <Text id="login_modal.body.sign_in" />
            </Link>
          </p>
        </UiMapElement>
      )}
      <p className="gdpr-notice small quiet">
        <Text id="login_modal.body.your_ip" values={{ site_domain_display_name: display_name ?? '' }} />
      </p>
    </Door>
  );
}
