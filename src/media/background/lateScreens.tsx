import { late } from '@/ui/loading/late';
import { Text } from '@/ui/text';

const failed = <Text id="virtual_backgrounds.preview_failed" />;

/** They come when somebody looks at backgrounds: a meeting's room opens without them. */
export const VirtualBackgroundList = late(
  async () => (await import('./VirtualBackgroundList')).VirtualBackgroundList,
  { failed },
);
export const VirtualBackgroundSettings = late(
  async () => (await import('./VirtualBackgroundSettings')).VirtualBackgroundSettings,
  { failed },
);
