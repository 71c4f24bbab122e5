import { Dispatcher, dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { SdkBridge } from './SdkBridge';

const TYPE = 'livestream';
let isListening = false;

/**
 * A live stream in another page: that page sets how loud it is, and hears when somebody wants to write who may have to
 * do something else first.
 */
export function enable(_name: string | null = null, listen = false): void {
  if (!listen || isListening) return;
  isListening = true;
  Dispatcher.register(({ type }) => {
    if (type === 'LIVE_STREAM_INTERCEPT_CHAT') SdkBridge.postEvent(TYPE, 'INTERCEPT_CHAT');
  });
  SdkBridge.listen(TYPE, (type, { action, volume }) => {
    if (type !== TYPE) return;
    if (action !== 'setVolume') Logger.warn('sdk/Livestream', 'unknown action', action);
    else if (typeof volume === 'number' && volume >= 0 && volume <= 1)
      dispatch({ type: 'LIVE_STREAM_VOLUME_CHANGE', value: volume });
  });
}
