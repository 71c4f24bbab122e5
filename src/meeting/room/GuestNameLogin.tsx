import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { useHost } from '@/meeting/access/useHost';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useOrganization, useSite } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Door } from '@/ui/frames/Door';
import { DoorHost } from '@/ui/frames/DoorHost';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Link } from '@/ui/link/Link';
import { signInAndReturn } from '@/ui/navigation';
import { Text, useMessage } from '@/ui/text';

const FIELD = 'guest-name';

type Props = {
  /** A name that came with the address and was refused, and why. */
  refused?: { name: string; reason: MessageId };
};

/** Asks a guest who they are. Once the service knows the name, the room goes on by itself. */
export function GuestNameLogin({ refused }: Props) {
  const say = useMessage();
  const { display_name } = useSite();
  const { openid_provider } = useOrganization();
  const [notice, setNotice] = useState<FormNotice | undefined>(
    refused && { content: refused.reason, at: FIELD },
  );
  const organizer = useStore(ConferenceCall, () => ConferenceCall.get('organizer'));
  const host = useHost();
  const offersSignIn = useStore(
    Features,
    () => !Platform.isIframe() && Features.enabled('FEATURE_FLAG_SHOW_LOGIN'),
  );
  useStore(ParticipantStore, null, {
    event: 'ERROR',
    onEvent: (reason) => setNotice({ content: reason, at: FIELD }),
  });

  return (
    <Door brand={<BrandLogo />} beside={host && <DoorHost {...host} />}>
      <h1 className="display fs-exclude">
        <Text id="login_modal.header.subject" values={{ name: organizer ?? '' }} />
      </h1>
      <GuidedForm
        className="login-form stack"
        notice={notice}
        onNotice={setNotice}
        onSubmit={(entries) => ParticipantActions.updateName(String(entries.get('name')))}
      >
        <TextField
          label={<Text id="login_modal.body.enter_your_name" />}
          id={FIELD}
          name="name"
          className="fs-exclude"
          autoComplete="name"
          maxLength={100}
          defaultValue={refused?.name.trim()}
          autoFocus={Platform.isAutoFocusAllowed()}
        />
        <LoadingButton
          text={say('login_modal.body.join_conference')}
          loadingText={say('login_modal.body.joining')}
          className={buttonClasses({ look: 'primary', size: 'large', block: true })}
          storeToWatch={ParticipantStore}
          loadingEvent="PARTICIPANT_API_UPDATE_NAME_STARTING"
          loadingDoneEvent="PARTICIPANT_API_GET_ALL_DONE"
        />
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
