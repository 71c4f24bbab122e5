import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';

const meanwhile = <LoadingScreen />;

/** What draws them comes when something is first presented. */
export const LatePresentDocument = late(async () => (await import('./PresentDocument')).PresentDocument, {
  meanwhile,
});
export const LatePresentMediaFile = late(async () => (await import('./PresentMediaFile')).PresentMediaFile, {
  meanwhile,
});
