/*
 * Turns each event into a `save_participant_event` message on the participants channel by way of
 * one helper, `save`. The entries have no time limit of their own. The channel is shared with the
 * commands of `ParticipantAPI`, so `clearChannel` drops waiting commands along with waiting log
 * entries.
 */
import type { VideoType } from '@/core/constants';
import type { UserAgentData } from '@/core/platform';
import { ParticipantsChannel } from './ParticipantsChannel';

/**
 * The fields are spread beside `event_type` and after it, so a field of that name would replace
 * it. Free-form data is therefore nested under `data`.
 */
const save = (event_type: string, fields: object = {}) =>
  ParticipantsChannel.perform('save_participant_event', { event_type, ...fields });

/** Tells the service what happens to a participant's media, for those who look into trouble later. */
export const ParticipantEventLog = {
  phoneConnected: () => save('phone_connected'),
  phoneDisconnected: () => save('phone_disconnected'),
  // Besides naming the event, the entry carries the new state under `participant`; the three
  // methods after it do the same.
  micWorking: () => save('mic_working', { participant: { mic_working: true } }),
  micNotWorking: () => save('mic_not_working', { participant: { mic_working: false } }),
  videoConnectionWorking: () => save('video_connection_working', { participant: { video_working: true } }),
  videoConnectionNotWorking: () =>
    save('video_connection_not_working', { participant: { video_working: false } }),
  pinParticipant: (participant_id: number | string) => save('pin_participant', { participant_id }),
  unpinParticipant: (participant_id: number | string) => save('unpin_participant', { participant_id }),
  saveMediaLatency: (data: object) => save('media_latency', { data }),
  // Only label and kind are taken, so a whole device can be passed without its ids being sent.
  saveDeviceInUse: ({ label, kind }: Pick<MediaDeviceInfo, 'label' | 'kind'>) =>
    save('device_in_use', { data: { label, kind } }),
  requestMediaBridge: () => save('request_media_bridge'),
  // Without `data`, undefined falls back to the default of `save` and the entry consists of its
  // type alone.
  call: (data?: { readonly channel: 'main' | 'content' } & object) => save('call_in', data && { data }),
  hangUp: () => save('hang_up'),
  videoLimitReached: () => save('video_limit_reached'),
  turnOnVideo: () => save('turn_on_video'),
  turnOffVideo: () => save('turn_off_video'),
  turnOnScreenSharing: () => save('turn_on_screen_sharing'),
  turnOffScreenSharing: () => save('turn_off_screen_sharing'),
  /** The error itself stays here. */
  screenSharingFailed: (_error?: unknown) => save('screen_sharing_failed'),
  toggleE2EE: (on: boolean) => save(on ? 'e2ee_enable' : 'e2ee_disable'),
  // A failure outranks `active`: with both true, `e2ee_failed` is saved. An empty object counts as
  // inactive.
  setE2eeState({ active = false, failed = false }: { active?: boolean; failed?: boolean }) {
    if (failed) save('e2ee_failed');
    else save(active ? 'e2ee_active' : 'e2ee_inactive');
  },
  turnOnCallCaptions: (language: string) => save('turn_on_call_captions', { data: { language } }),
  turnOffCallCaptions: () => save('turn_off_call_captions'),
  // The event's name is put together from the flag: true gives `video_recovery_rtc_timeout`. A
  // search for the full name won't find this place.
  videoRTCError: (timeout: boolean) => save(`video_recovery_rtc_${timeout ? 'timeout' : 'failed'}`),
  videoSessionTerminated: (rejoined: boolean) => save(`video_session_${rejoined ? 'rejoined' : 'timeout'}`),
  // The name begins with the value of `type`, so a new video type also creates a new event name.
  videoTrackNotStarting: (participant_id: number | string, type: VideoType) =>
    save(`${type}_track_not_starting`, { participant_id }),
  startRecording: (data: object) => save('start_recording', { data }),
  stopRecording: () => save('stop_recording'),
  sendClientHint: (data: UserAgentData) => save('client_hint', { data }),
  /** Drops what waits for a connection. */
  clearChannel: () => ParticipantsChannel.clear(),
};
