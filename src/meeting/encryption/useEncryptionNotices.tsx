/*
 * Raises toasts from two sources: the store's state, whose change tells that encryption went on or
 * off, and the event that carries the reason for an end. Two refs remember what has been
 * announced, since they must last between renders without causing one.
 */
import { useEffect, useRef } from 'react';
import { E2eeDisableReason, HelpLinks } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall } from '@/meeting/state';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** Everybody learns when the meeting's encryption from end to end begins or ends, and why it had to end. */
export function useEncryptionNotices(): void {
  const isOn = useStore(ConferenceCall, ConferenceCall.isE2eeEnabled);
  // Starts with the state at mount, so whoever joins an encrypted meeting gets no toast for it.
  const before = useRef(isOn);
  const isExplained = useRef(false);
  useEffect(() => {
    if (isOn === before.current) return;
    before.current = isOn;
    // A new beginning allows one more explanation.
    if (isOn) isExplained.current = false;
    Toasts.default(<Text id={isOn ? 'e2ee.toast.enabled' : 'e2ee.toast.disabled'} />, { theme: 'dark' });
  }, [isOn]);
  useStore(ConferenceCall, null, {
    event: 'RECEIVE_DISABLE_E2EE',
    onEvent: (reason) => {
      // Only the first reason since encryption last began is told; further events stay silent.
      if (isExplained.current) return;
      isExplained.current = true;
      const isForCaptions = reason === E2eeDisableReason.TRANSCRIPTION;
      Toasts.default(
        <>
          <Text id={isForCaptions ? 'e2ee.toast.disabled.transcribing' : 'e2ee.toast.disabled.unsupported'} />{' '}
          <ExternalLink href={HelpLinks.END_TO_END_ENCRYPTION} target="_blank">
            <Text id="buttons.learn_more" />
          </ExternalLink>
        </>,
        { theme: 'dark', autoClose: 5_000 },
      );
    },
  });
}
