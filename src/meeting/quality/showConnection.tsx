/*
 * Defines a command whose icon and tooltip tell the viewer's own connection quality, and which
 * opens a modal with the figures when run. The modal's code is imported only then, and a failed
 * import ends in an error toast.
 */
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { Command } from '@/meeting/commands';
import { ParticipantStore } from '@/meeting/state';
import { ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { hasMediaStats } from './ConnectionQualityIndicator';
import { MediaStatsStore } from './MediaStatsStore';
import { qualityLookOf } from './qualityLook';

async function show(participantID: number): Promise<void> {
  try {
    const { MediaStatsModal } = await import('./MediaStatsModal');
    ModalActions.show(<MediaStatsModal participantID={participantID} />);
  } catch {
    Toasts.error(<Text id="errors.generic_error" />);
  }
}

/** How good the viewer's own connection is, and the figures behind it. */
export const showConnection = new Command({
  follows: [Features, MediaStatsStore, ParticipantStore],
  look() {
    const own = ParticipantStore.getCurrent();
    if (!own || !hasMediaStats() || Platform.isIframe()) return undefined;
    // Without stats there is no look to take apart, so the icon falls back to 'signal-high' and
    // the tooltip to 'stats.unavailable'. A look without a label gets that tooltip too.
    const { icon = 'signal-high', label } = qualityLookOf(own) ?? {};
    return { icon, label: 'stats.connection', tooltip: label ?? 'stats.unavailable', isPossible: true };
  },
  run() {
    const id = ParticipantStore.getCurrent()?.id;
    if (id !== undefined) void show(id);
  },
});
