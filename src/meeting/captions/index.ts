import { addCallCard, CallCard } from '@/meeting/cards';
import { late } from '@/ui/loading/late';

export { CaptionContainer } from './CaptionContainer';
export { TranscriptionStore } from './TranscriptionStore';
export { toggleCaptions } from './toggleCaptions';

addCallCard(
  CallCard.CALL_CAPTION,
  late(async () => (await import('./CaptionsCard')).CaptionsCard),
);
