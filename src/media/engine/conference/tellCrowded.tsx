import { Features } from '@/core/features';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

const READING_MS = 15_000;

/** People know why pictures stand still, and what helps. A film shows everything on its page: nobody reads it there. */
export function tellCrowded(): void {
  if (Features.enabled('FEATURE_FLAG_RECORDER_MODE')) return;
  Toasts.default(<Text id="room.crowded" />, { toastId: 'crowded', autoClose: READING_MS });
}
