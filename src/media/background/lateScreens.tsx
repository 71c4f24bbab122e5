import { late } from '@/ui/loading/late';
import { Text } from '@/ui/text';

const failed = <Text id="virtual_backgrounds.preview_failed" />;

/** The choice of backgrounds, loaded when it is looked at: a meeting's room opens without it. */
export const VirtualBackgroundList = late(
  async () => (await import('./VirtualBackgroundList')).VirtualBackgroundList,
  { failed },
);
export const VirtualBackgroundSettings = late(
  async () => (await import('./VirtualBackgroundSettings')).VirtualBackgroundSettings,
  { failed },
);
