import { useEffect } from 'react';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** Tells the viewer that another person was put on everybody's stage. */
export function SpotlightToast({ display }: { display: boolean }) {
  useEffect(() => {
    if (!display) return undefined;
    const toast = Toasts.default(<Text id="toast.participant_spolighted" />, {
      theme: 'dark',
      autoClose: 8_000,
    });
    return () => Toasts.dismiss(toast);
  }, [display]);
  return null;
}
