import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';

/** What draws the board comes when it is first opened. */
export const LateSharedWhiteboard = late(async () => (await import('./SharedWhiteboard')).SharedWhiteboard, {
  meanwhile: <LoadingScreen />,
});
