/*
 * Defines the command that opens the encryption modal. Its look decides from the flags, the role,
 * the device and the call whether there is anything to offer, and run shows the modal with the
 * state at the moment of the press. The modal's code comes through a dynamic import, apart from
 * the command.
 */
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { VideoStore } from '@/media';
import { Command } from '@/meeting/commands/Command';
import { isCallForTwo } from '@/meeting/commands/isCallForTwo';
import { isVideoReady } from '@/meeting/commands/isVideoReady';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { late } from '@/ui/loading/late';
import { ModalActions } from '@/ui/modal';

const E2eeModal = late(async () => (await import('./E2eeModal')).E2eeModal);

/**
 * Compared with true, so a missing participant and an unset value both count as off.
 */
const isOn = () => ParticipantStore.getCurrent()?.e2ee_enabled === true;

/** End-to-end encryption, after a word about what it asks of everybody. */
export const encryptMeeting = new Command({
  follows: [ParticipantStore, ConferenceCall, VideoStore, Features],
  look() {
    const canOffer = Features.enabled('FEATURE_FLAG_E2EE') && ParticipantStore.isCurrentModerator();
    if (!canOffer || Platform.deviceType() !== 'desktop' || isCallForTwo() || !isVideoReady())
      return undefined;
    // whoever is in an encrypted meeting gets out of it too
    if (!ParticipantStore.getCurrent()?.e2ee_supported && !isOn()) return undefined;
    // The lock stands for a meeting that is encrypted now, the shield for one that could be.
    return { icon: isOn() ? 'lock' : 'shield', label: 'button_bar.e2ee.button', isPossible: true };
  },
  run: () => ModalActions.show(<E2eeModal isE2eeEnabled={isOn()} />),
});
