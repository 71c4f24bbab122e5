import { useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantsChannel, QuenzoWebsocketStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** After a long outage people want to know that it is over: for a while nothing that they did arrived. */
export function useReturnNotice(): void {
  const wasLong = useRef(false);
  useStore(QuenzoWebsocketStore, null, {
    event: 'QUENZO_WEBSOCKET_STATE',
    onEvent: ({ connected, timeout }) => {
      if (!connected) wasLong.current ||= timeout === true;
      else if (wasLong.current) {
        wasLong.current = false;
        Toasts.default(<Text id="errors.internet_dropped.reconnected" />);
      }
    },
  });
  useStore(ParticipantsChannel, null, {
    event: 'CHANNEL_PERFORMS_LOST',
    onEvent: () => Toasts.warn(<Text id="errors.internet_dropped.commands_lost" />),
  });
}
