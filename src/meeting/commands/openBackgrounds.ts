/*
 * Opens the settings at the tab for virtual backgrounds, if the platform supports them, video is
 * enabled and FEATURE_FLAG_MULTI_CAMERA is off.
 */
import { SettingsModalTab } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { InCallModalActions } from '@/meeting/state';
import { Command } from './Command';

/** What stands behind the viewer. */
export const openBackgrounds = new Command({
  follows: [Features],
  // Only the flags are followed; the platform is read anew at each look.
  look: () =>
    Platform.supportsVirtualBackground() &&
    Features.enabled('FEATURE_FLAG_VIDEO') &&
    !Features.enabled('FEATURE_FLAG_MULTI_CAMERA')
      ? { icon: 'picture', label: 'button_bar.settings.background', isPossible: true }
      : undefined,
  run: () => InCallModalActions.showSettingsModal(SettingsModalTab.VIRTUAL_BACKGROUND_TAB),
});
