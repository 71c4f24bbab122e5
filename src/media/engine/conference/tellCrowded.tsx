import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

const READING_MS = 15_000;

/** People know why pictures stand still, and what helps. */
export function tellCrowded(): void {
  Toasts.default(<Text id="room.crowded" />, { toastId: 'crowded', autoClose: READING_MS });
}
