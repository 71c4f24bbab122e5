import { type Action, type AnyAction, Dispatcher, Emitter } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** How loud the stream plays, from 0 to 1. */
    LIVE_STREAM_VOLUME_CHANGE: { value: number };
  }
}

interface LiveStreamEvents {
  LIVE_STREAM_VOLUME_CHANGE: [value: number];
  LIVE_STREAM_INTERCEPT_CHAT: [];
}

/** Passes on what people want of the stream's page. It keeps nothing. */
class LiveStreams extends Emitter<LiveStreamEvents> {
  constructor(dispatcher = Dispatcher) {
    super();
    dispatcher.register((action: AnyAction) => {
      if (action.type === 'LIVE_STREAM_VOLUME_CHANGE')
        this.emit(action.type, (action as Action<'LIVE_STREAM_VOLUME_CHANGE'>).value);
      else if (action.type === 'LIVE_STREAM_INTERCEPT_CHAT') this.emit(action.type);
    });
  }
}
export const LiveStreamStore = new LiveStreams();
