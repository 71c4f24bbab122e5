/*
 * Exports the recording commands; importing it also registers the start card, whose code loads
 * late.
 */
import { addCallCard, CallCard } from '@/meeting/cards';
import { late } from '@/ui/loading/late';

export { changeRecordingLayout } from './changeRecordingLayout';
export { toggleRecording } from './toggleRecording';

addCallCard(
  CallCard.START_RECORDING,
  late(async () => (await import('./RecordingCard')).RecordingCard),
);
