/*
 * Hands the media layer the stores, channels and actions of the meeting, so that it can call them
 * without importing them. Control runs both ways through this one object: the media read the
 * conference and participant stores, and report back through the actions and the room functions.
 * MeetingCallLoader calls it while its module loads, before any meeting is rendered.
 */
import { Meeting, StatsWorkerClient } from '@/media';
import { TranscriptionStore } from '@/meeting/captions';
import { DesktopPickerActions } from '@/meeting/desktop-picker';
import {
  ConferenceCall,
  ConferenceCallActions,
  FullScreenActions,
  InCallModalActions,
  ParticipantActions,
  ParticipantEventLog,
  ParticipantServerActions,
  ParticipantStore,
  ParticipantsChannel,
  Presentations,
  QuenzoWebsocketStore,
  VideoWorkingChannel,
  ViewingParticipantsChannel,
} from '@/meeting/state';

/** The media lie below the meeting and know nothing of it: here they get what they need of it. */
export function connectMedia(): void {
  // The address for statistics arrives over this channel and is passed straight on to the worker's
  // client.
  ViewingParticipantsChannel.on('stats_url', ({ method, url }) => StatsWorkerClient.setStatsUrl(method, url));
  Meeting.connect({
    conference: ConferenceCall,
    participants: ParticipantStore,
    cable: QuenzoWebsocketStore,
    actions: {
      // The arrow calls the method on its channel. The entries below that are passed by name alone
      // arrive without their object, so they must not depend on being called as its methods.
      fetchConnectVideoDelay: () => ParticipantsChannel.fetchConnectVideoDelay(),
      joinConference: ParticipantActions.joinConference,
      mute: ParticipantActions.mute,
      unmute: ParticipantActions.unmute,
      makeSpeaker: ParticipantActions.makeSpeaker,
      updateDevices: ParticipantActions.updateDevices,
      captureFrame: ParticipantActions.captureFrame,
      videoUpdateProtocol: ParticipantActions.videoUpdateProtocol,
      phoneUpdateProtocol: ParticipantActions.phoneUpdateProtocol,
      phoneConnected: ParticipantActions.phoneConnected,
      phoneDisconnected: ParticipantActions.phoneDisconnected,
      videoWorking: ParticipantActions.videoWorking,
      videoNotWorking: ParticipantActions.videoNotWorking,
      microphoneWorking: ParticipantActions.microphoneWorking,
      microphoneNotWorking: ParticipantActions.microphoneNotWorking,
      currentParticipantJoinedAgain: ParticipantServerActions.currentParticipantJoinedAgain,
      disableE2EE: ConferenceCallActions.disableE2EE,
    },
    log: ParticipantEventLog,
    feeds: VideoWorkingChannel,
    room: {
      showVideoFailed: InCallModalActions.showVideoFailed,
      hideVideoFailed: InCallModalActions.hideVideoFailed,
      exitFullScreen: () => FullScreenActions.exitFullScreen(),
      showDesktopPicker: DesktopPickerActions.show,
      isTranscribing: TranscriptionStore.isTranscribing,
      getTranscriberLanguage: TranscriptionStore.getTranscriberLanguage,
      // Only kinds that are active are stopped: with a whiteboard open and no document, stop is
      // called once, for the whiteboard.
      stopPresentations() {
        for (const kind of ['document', 'whiteboard'] as const)
          if (Presentations.isActive(kind)) Presentations.stop(kind);
      },
    },
  });
}
