import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/** The way to where a target is set up; nothing once it is. The apps have no second window for it. */
export function StreamingSetupLink({ enabled, message }: { enabled: boolean; message: MessageId }) {
  if (enabled || Platform.isNativeApp()) return null;
  return (
    <ExternalLink href={Paths.SETTINGS_RECORDING} target="_blank" className="link small">
      <Text id={message} />
    </ExternalLink>
  );
}
