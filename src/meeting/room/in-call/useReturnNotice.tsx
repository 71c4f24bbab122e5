import { useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { QuenzoWebsocketStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** A long outage ends the media, and they begin anew unheard and unseen: whoever comes back learns it. */
export function useReturnNotice(): void {
  const wasLong = useRef(false);
  useStore(QuenzoWebsocketStore, null, {
    event: 'QUENZO_WEBSOCKET_STATE',
    onEvent: ({ connected, timeout }) => {
      if (!connected) wasLong.current ||= timeout === true;
      else if (wasLong.current) {
        wasLong.current = false;
        Toasts.default(<Text id="errors.internet_dropped.media_off" />);
      }
    },
  });
}
