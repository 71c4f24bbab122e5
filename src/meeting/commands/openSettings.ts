import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { InCallModalActions } from '@/meeting/state';
import { Command } from './Command';

/** Camera, microphone and speaker, with all that can be set about them. */
export const openSettings = new Command({
  follows: [Features],
  look: () =>
    Platform.supportsVideo() && Features.enabled('FEATURE_FLAG_DEVICE_CHANGE')
      ? { icon: 'gear', label: 'button_bar.settings.av', isPossible: true }
      : undefined,
  run: () => InCallModalActions.showSettingsModal(),
});
