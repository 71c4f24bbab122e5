/*
 * Wraps dispatch in named functions that keep no state and build one action each. Those about the
 * connection, the call, its protocol and its quality reach the handlers of Phone, so the order of
 * the calls decides what that store says.
 */
import { dispatch } from '@/core/dispatcher';
import type { AudioConnectionStats, MediaConfiguration } from './phonePayloads';

/** How the viewer's audio stands, as the media engine tells it. */
export const PhoneActions = {
  userMediaRequestStarted: () => dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST' }),
  userMediaRequestDone: () => dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST_DONE' }),
  webrtcPermissionGranted: () => dispatch({ type: 'WEBRTC_PERMISSION_GRANTED' }),
  // micWorking() sends the bare type, since spreading false adds no key, and micWorking(true) adds
  // removeOnly: true. The key is thus either absent or true, as the payload type wants it.
  micWorking: (removeOnly = false) =>
    dispatch({ type: 'MIC_WORKING', ...(removeOnly && { removeOnly: true }) }),
  micNotWorking: () => dispatch({ type: 'MIC_NOT_WORKING' }),
  receiveConfig: (config: MediaConfiguration) => dispatch({ type: 'RECEIVE_PHONE_CONFIG', config }),
  phoneConnected: () => dispatch({ type: 'PHONE_CONNECTED' }),
  phoneDisconnected: () => dispatch({ type: 'PHONE_DISCONNECTED' }),
  phoneCallStarting: () => dispatch({ type: 'PHONE_CALL_STARTING' }),
  phoneCallAccepted: () => dispatch({ type: 'PHONE_CALL_ACCEPTED' }),
  phoneCallTerminated: () => dispatch({ type: 'PHONE_CALL_TERMINATED' }),
  phoneCallCancelled: () => dispatch({ type: 'PHONE_CALL_CANCELLED' }),
  connectionProtocol: (protocol: string) => dispatch({ type: 'PHONE_PROTOCOL', protocol }),
  connectionPoorQuality: () => dispatch({ type: 'PHONE_POOR_QUALITY' }),
  connectionGoodQuality: () => dispatch({ type: 'PHONE_GOOD_QUALITY' }),
  receiveConnectionStats: (stats: AudioConnectionStats) =>
    dispatch({ type: 'RECEIVE_AUDIO_CONNECTION_STATS', stats, active: true }),
};
