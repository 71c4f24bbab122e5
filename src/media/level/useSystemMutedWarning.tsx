/*
 * Ties the life of a warning toast, with a help link where the site has one, to a flag through a
 * React effect.
 */
import { useEffect } from 'react';
import { Site } from '@/session/site';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

function Warning() {
  const help = Site.getInfo('av_error_support_url');
  return (
    <>
      <Text id="errors.mic_disabled" />{' '}
      {help && (
        <ExternalLink href={help} target="_blank">
          <Text id="status_bar.get_help" />
        </ExternalLink>
      )}
    </>
  );
}

/** Says that nobody will hear the viewer, for as long as that is so. */
export function useSystemMutedWarning(isMuted: boolean): void {
  useEffect(() => {
    if (!isMuted) return;
    // With closing, dragging and the timer switched off, the toast stays until the cleanup below
    // dismisses it, when the flag changes or the component unmounts.
    const toast = Toasts.warn(<Warning />, {
      position: 'top-center',
      draggable: false,
      closeButton: false,
      autoClose: false,
      closeOnClick: false,
      pauseOnFocusLoss: false,
    });
    return () => Toasts.dismiss(toast);
  }, [isMuted]);
}
