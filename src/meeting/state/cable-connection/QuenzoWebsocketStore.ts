/*
 * Turns the connection actions that `UpdateClientsChannel` dispatches into two flags and one
 * event, so that listeners hear of connects, drops and media timeouts in the same place. The bare
 * import brings in the module that declares those action types.
 */
import type { StoreEvents } from '@/core/dispatcher';
import { InCallStore } from '../InCallStore';
import './UpdateClientsChannel';

interface ConnectionState {
  readonly connected: boolean;
  /** A connection was made for this meeting; a drop doesn't undo that. */
  readonly ready: boolean;
}

interface ConnectionEvents extends StoreEvents {
  QUENZO_WEBSOCKET_STATE: [state: { connected: boolean; timeout?: true }];
}

/** Whether the meeting is connected to the service. */
class QuenzoWebsocket extends InCallStore<ConnectionState, ConnectionEvents> {
  protected override handlers = this.handle({
    QUENZO_WEBSOCKET_CONNECTED: (state, _, emit) => {
      Object.assign(state, { connected: true, ready: true });
      emit('QUENZO_WEBSOCKET_STATE', { connected: true });
    },
    QUENZO_WEBSOCKET_DISCONNECTED: (state, _, emit) => {
      state.connected = false;
      emit('QUENZO_WEBSOCKET_STATE', { connected: false });
    },
    // A timeout changes no flag; it passes on the present `connected` beside `timeout`, which is
    // `false` after a drop.
    QUENZO_WEBSOCKET_MEDIA_TIMEOUT: ({ connected }, _, emit) =>
      emit('QUENZO_WEBSOCKET_STATE', { connected, timeout: true }),
    // A refused subscription leaves both flags as they were and is told as `ERROR` alone.
    QUENZO_WEBSOCKET_REJECTED: (_state, _action, emit) => emit('ERROR'),
  });

  isConnected = () => this.state.connected;
  isReady = () => this.state.ready;
}

export const QuenzoWebsocketStore = new QuenzoWebsocket({ connected: false, ready: false });
