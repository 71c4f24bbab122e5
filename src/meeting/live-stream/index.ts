/*
 * Importing this module is enough to register the streaming card; the card's own code comes
 * through a dynamic import.
 */
import { addCallCard, CallCard } from '@/meeting/cards';
import { late } from '@/ui/loading/late';

export { startStreamPreview, stopStreamPreview } from './streamPreview';
export { toggleStreamCard } from './toggleStreamCard';

addCallCard(
  CallCard.START_STREAMING,
  late(async () => (await import('./LiveStreamCard')).LiveStreamCard),
);
