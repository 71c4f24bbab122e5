/*
 * Draws the name form for a guest and sends the entered name to updateName. A single notice at the
 * name field carries both a refusal known from the start and errors the participant store reports
 * later.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { useHost } from '@/meeting/access/useHost';
import { GUEST_NAME, GuestNameForm } from '@/meeting/door';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import type { FormNotice } from '@/ui/form/GuidedForm';
import { useMessage } from '@/ui/text';

type Props = {
  /** A name that came with the viewer and was refused, and why. */
  refused?: { name: string; reason: MessageId };
};

/** Asks a guest who they are. Once the service knows the name, the room goes on by itself. */
export function GuestNameLogin({ refused }: Props) {
  const say = useMessage();
  // Read on the first render only; a refused name that arrives later doesn't change the notice.
  const [notice, setNotice] = useState<FormNotice | undefined>(
    refused && { content: refused.reason, at: GUEST_NAME },
  );
  useStore(ParticipantStore, null, {
    event: 'ERROR',
    // Replaces whatever notice stands there, the first refusal included.
    onEvent: (reason) => setNotice({ content: reason, at: GUEST_NAME }),
  });
  // The button follows store events, not the submit itself: loading begins when the name update
  // starts and is done only at PARTICIPANT_API_GET_ALL_DONE.
  return (
    <GuestNameForm
      host={useHost()}
      notice={notice}
      onNotice={setNotice}
      defaultValue={refused?.name.trim()}
      onSubmit={ParticipantActions.updateName}
    >
      <LoadingButton
        text={say('login_modal.body.join_conference')}
        loadingText={say('login_modal.body.joining')}
        className={buttonClasses({ look: 'primary', size: 'large', block: true })}
        storeToWatch={ParticipantStore}
        loadingEvent="PARTICIPANT_API_UPDATE_NAME_STARTING"
        loadingDoneEvent="PARTICIPANT_API_GET_ALL_DONE"
      />
    </GuestNameForm>
  );
}
