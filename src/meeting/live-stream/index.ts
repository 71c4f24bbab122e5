import { addCallCard, CallCard } from '@/meeting/cards';
import { late } from '@/ui/loading/late';

export { LiveStreamStore } from './LiveStreamStore';
export { LivestreamActions } from './LivestreamActions';
export { startStreamPreview, stopStreamPreview } from './streamPreview';
export { toggleStreamCard } from './toggleStreamCard';

addCallCard(
  CallCard.START_STREAMING,
  late(async () => (await import('./LiveStreamCard')).LiveStreamCard),
);
