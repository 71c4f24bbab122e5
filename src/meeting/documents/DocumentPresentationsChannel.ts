import { CableChannel } from '@/core/channels';
import type { DocumentPresentation } from './DocumentPresentation';

export interface DocumentMessages {
  /** What is shown now: told to whoever connects, and to everybody when it is another one. */
  presented: [message: { readonly presentation: DocumentPresentation | null }];
  turned: [message: Pick<DocumentPresentation, 'id' | 'current_page'>];
  /** Whoever has ended it is a participant. */
  stopped: [message: { readonly presentation: Pick<DocumentPresentation, 'id'>; readonly ended_by?: number }];
  /** Sent only to the person who wanted to show it. */
  refused: [message: Pick<DocumentPresentation, 'drive_file_id'>];
}

export const DocumentPresentationsChannel = new CableChannel<DocumentMessages>(
  'DocumentPresentationsChannel',
);
