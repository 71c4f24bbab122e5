import { PhoneNumberDisplay } from '@/core/phone';
import { ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** The service has refused, or never answered: whoever pressed must not think that it worked. */
export function sayNoEffect(id?: number): void {
  const one = ParticipantStore.get(id);
  const name = one && PhoneNumberDisplay.displayCallerIdByRole(one, ParticipantStore.isCurrentModerator());
  Toasts.error(
    name ? (
      <Text id="participant_list.no_effect_on" values={{ name }} />
    ) : (
      <Text id="participant_list.no_effect" />
    ),
  );
}
