import { type CableClient, CableConsumer, type CableSubscription } from '@/core/channels';
import { dispatch, Emitter, type Nothing } from '@/core/dispatcher';
import { errorReporter, Logger } from '@/core/errors';
import { ConferenceCall } from '../conference/ConferenceCallStore';

/** The meeting-wide pushes by name, with what each carries beside its attributes. */
export interface UpdateClientsEvents {
  [name: string]: [attributes: unknown, content: never];
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    QUENZO_WEBSOCKET_CONNECTED: Nothing;
    QUENZO_WEBSOCKET_DISCONNECTED: Nothing;
    /** The connection has been gone for so long that the media go too. */
    QUENZO_WEBSOCKET_MEDIA_TIMEOUT: Nothing;
    QUENZO_WEBSOCKET_REJECTED: Nothing;
  }
}

/** How long the media go on after the connection dropped. */
const MEDIA_TIMEOUT_MS = 30_000;

interface Message {
  readonly name: string;
  readonly attributes?: unknown;
  readonly content?: unknown;
}

/** What the service tells everybody in the meeting. It also shows whether we are connected to it at all. */
export class UpdateClients extends Emitter<UpdateClientsEvents> {
  readonly #cable: Pick<CableClient, 'createSubscription'>;
  #subscription: CableSubscription | undefined;
  #mediaTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(cable: Pick<CableClient, 'createSubscription'> = CableConsumer) {
    super();
    this.#cable = cable;
  }

  subscribeToUpdateClientsChannel(): void {
    this.unsubscribeFromUpdateClientsChannel();
    this.#subscription = this.#cable.createSubscription(
      { channel: 'UpdateClientsChannel', participant_token: ConferenceCall.getParticipantToken() },
      {
        connected: () => {
          Logger.debug('UpdateClientsChannel connected');
          clearTimeout(this.#mediaTimer);
          dispatch({ type: 'QUENZO_WEBSOCKET_CONNECTED' });
        },
        disconnected: ({ willAttemptReconnect }) => {
          Logger.debug('UpdateClientsChannel disconnected');
          clearTimeout(this.#mediaTimer);
          if (willAttemptReconnect)
            this.#mediaTimer = setTimeout(
              () => dispatch({ type: 'QUENZO_WEBSOCKET_MEDIA_TIMEOUT' }),
              MEDIA_TIMEOUT_MS,
            );
          dispatch({ type: 'QUENZO_WEBSOCKET_DISCONNECTED' });
        },
        rejected: () => dispatch({ type: 'QUENZO_WEBSOCKET_REJECTED' }),
        received: (message) => {
          const { name, attributes, content } = message as unknown as Message;
          Logger.debug('UpdateClientsChannel:', name);
          errorReporter.set_websocket_event({ event: name });
          this.emit(name, attributes, content as never);
        },
      },
    );
  }

  unsubscribeFromUpdateClientsChannel(): void {
    // The next meeting's media must not end with this one's connection.
    clearTimeout(this.#mediaTimer);
    this.#subscription?.unsubscribe();
    this.#subscription = undefined;
  }
}

export const UpdateClientsChannel = new UpdateClients();
