/*
 * Registers the dialpad's card behind a dynamic import and exports its toggle.
 */
import { addCallCard, CallCard } from '@/meeting/cards';
import { late } from '@/ui/loading/late';

export { toggleDialpad } from './toggleDialpad';

addCallCard(
  CallCard.DIALPAD,
  late(async () => (await import('./DialpadCard')).DialpadCard),
);
