import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { ParticipantStore } from '@/meeting/state';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/**
 * The way to where a target is set up; nothing once it is. A meeting is streamed to the organizer's targets: the settings
 * of others who lead it don't count. The apps have no second window for it.
 */
export function StreamingSetupLink({ enabled, message }: { enabled: boolean; message: MessageId }) {
  const isOrganizer = useStore(ParticipantStore, ParticipantStore.isCurrentOrganizer);
  if (enabled || !isOrganizer || Platform.isNativeApp()) return null;
  return (
    <ExternalLink href={Paths.SETTINGS_RECORDING} target="_blank" className="link small">
      <Text id={message} />
    </ExternalLink>
  );
}
