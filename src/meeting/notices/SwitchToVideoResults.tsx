import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { PhoneNumberDisplay } from '@/core/phone';
import { messageFor } from '@/locales';
import { ParticipantStore, type SwitchVideoResult } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

const SHOWN_MS = 10_000;
/** The text message itself failed: the service's own words say why. */
const isOwnWords = (error: string) => error.startsWith('SMS');

/** What became of one caller who was asked to come over to video. */
function Result({ error, participant_id }: SwitchVideoResult) {
  const caller = useStore(ParticipantStore, () => ParticipantStore.get(participant_id)?.e164_ani);
  const number = useStore(PhoneNumberDisplay, () =>
    caller ? PhoneNumberDisplay.formatInternationalPhoneNumber(caller) : '',
  );
  const reason = error === undefined ? undefined : String(error);
  useEffect(() => {
    const failed =
      reason &&
      messageFor('participants.switch_to_video.error.', reason, 'participants.switch_to_video.disabled');
    const toast = Toasts.info(
      reason && isOwnWords(reason) ? (
        reason
      ) : (
        <Text id={failed || 'participants.switch_to_video.sms_sent'} values={{ number }} />
      ),
      { theme: 'dark', autoClose: SHOWN_MS },
    );
    return () => Toasts.dismiss(toast);
  }, [reason, number]);
  return null;
}

export function SwitchToVideoResults() {
  const isOn = useStore(Features, () => Features.enabled('FEATURE_FLAG_SWITCH_VIDEO_CALL'));
  const results = useStore(ParticipantStore, ParticipantStore.getSwitchToVideoResults);
  if (!isOn) return null;
  // while the service is still asked there is neither an error nor a requestor
  return results.map((result) => <Result key={result.participant_id} {...result} />);
}
