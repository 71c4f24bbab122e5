/*
 * Switches the extras of a running conference on and off: the telephone bridge, captions,
 * end-to-end encryption, noise suppression and the video background. The switches look up the
 * conference or the local tracks on the owner at the time of the call, so a conference that is
 * gone leads to an early return and not to a stale reference. Bridge state is kept here as the
 * subject, the time of the last dial and the callback of whoever waits for a gateway. Results go
 * out through VideoServerActions and the meeting log. `stop` has to run at the end, because a
 * polling timer and a delayed report can still be pending.
 */
import { debounce } from 'es-toolkit';
import type { E2eeDisableReason } from '@/core/constants';
import { Logger } from '@/core/errors';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { EndpointMessageTypes } from '../../conferencing';
import { Meeting } from '../../MeetingLink';
import { backgroundEffect, NoiseSuppression } from '../effects';
import { reportVideoError } from '../VideoHelpers';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import { isSipGateway, isTranscriber } from './EndpointMap';
import type { VideoConference } from './VideoConference';

const { E2EE_ENABLED, REQUESTING_TRANSCRIPTION, TRANSCRIPTION_LANGUAGE } = ConferencePropertyKey;

/** The conference's subject while its sound also goes to the telephone network. */
const BRIDGED = 'MediaBridged';
const BRIDGE = 'Media Bridge';
const GATEWAY_WAIT_MS = 3_000;
const GATEWAY_CHECK_MS = 1_000;
/**
 * Longer than the check interval, so several checks pass while a dialled gateway is still on its
 * way in.
 */
const DIAL_GRACE_MS = 5_000;
const SECURITY_SYNC_MS = 500;

/** What can be switched on and off while a conference runs. */
export class FeatureSwitches {
  readonly #owner: VideoConference;
  subject = '';
  /**
   * Minus infinity makes the time since the last dial infinite, so the grace period cannot hold
   * back a first retry.
   */
  #lastDial = Number.NEGATIVE_INFINITY;
  #gatewayMonitor: ReturnType<typeof setInterval> | undefined;
  #gatewayArrived: (() => void) | undefined;

  constructor(owner: VideoConference) {
    this.#owner = owner;
  }

  // The telephone network

  async createMediaBridge(requested = false): Promise<boolean> {
    // A moderator dials and gets the outcome of the dial request. Another participant, if
    // `requested`, sends a message to the conference and gets true when `gatewayArrived` is called
    // within 3 seconds.
    const { conference, participantId } = this.#owner;
    // a deployment without a way into the telephone network is no failure
    if (!conference?.sipCallingSupported) {
      Logger.warn(BRIDGE, 'Unavailable');
      return false;
    }
    if (this.subject === BRIDGED) {
      Logger.info('Media Bridge Skipped');
      return true;
    }
    if (conference.moderator) return this.#callSipGateway();
    if (!requested) return false;
    try {
      conference.sendEndpointMessage({
        type: EndpointMessageTypes.START_MEDIA_BRIDGE,
        requesterId: participantId,
      });
    } catch {
      reportVideoError(BRIDGE, new Error('xmpp request'));
      return false;
    }
    return this.#waitForGateway();
  }

  /** The sound of the telephone network is here. One gateway is enough: the newest. */
  gatewayArrived(endpointId: string): void {
    // The newcomer may already be in the participant list, so it is left out by its id. With
    // gateways A and B listed and B arriving, A is kicked.
    const { conference } = this.#owner;
    if (conference?.moderator)
      for (const other of this.#gateways())
        if (other !== endpointId) conference.kick(other, 'new SIP gateway');
    this.#gatewayArrived?.();
  }

  /** Moderators see to it that the bridge stays up. */
  monitorSipGateway(on: boolean): void {
    // Clearing first lets a repeated call restart the timer without leaving two running.
    clearInterval(this.#gatewayMonitor);
    if (!on) return;
    this.#gatewayMonitor = setInterval(() => {
      if (!this.#owner.conference) return this.monitorSipGateway(false);
      // After a dial at 10,000 ms, checks up to 15,000 still count as dialling; one at 16,000 may
      // dial again.
      const isDialling = Date.now() - this.#lastDial <= DIAL_GRACE_MS;
      if (this.subject !== BRIDGED || isDialling || this.#gateways().length > 0) return;
      Logger.info('Media Bridge retry');
      // Not awaited: a dial that fails is reported inside and answered with false, and the next
      // attempt comes once the grace period is over.
      void this.#callSipGateway();
    }, GATEWAY_CHECK_MS);
  }

  #gateways(): string[] {
    const participants = this.#owner.conference?.getParticipants() ?? [];
    return participants
      .filter((one) => isSipGateway(one) && !isTranscriber(one))
      .map(({ endpointId }) => endpointId);
  }

  #waitForGateway(): Promise<boolean> {
    return new Promise((resolve) => {
      // Whichever comes first, gateway or timeout, clears the other.
      const settle = (arrived: boolean) => {
        clearTimeout(timer);
        this.#gatewayArrived = undefined;
        resolve(arrived);
      };
      const timer = setTimeout(() => {
        reportVideoError(BRIDGE, new Error('SIP gateway timeout'));
        settle(false);
      }, GATEWAY_WAIT_MS);
      this.#gatewayArrived = () => settle(true);
    });
  }

  async #callSipGateway(): Promise<boolean> {
    Logger.info('Init Media Bridge');
    const number = Meeting.conference.getBridgeNumber();
    const { conference } = this.#owner;
    if (!conference || !number) {
      Logger.warn('Invalid State for Media Bridge');
      return false;
    }
    // A subject that is already set stays as it is. The monitor redials for the bridge's own
    // subject and leaves a conference with another one alone.
    if (!this.subject) {
      this.subject = BRIDGED;
      conference.setSubject(BRIDGED);
    }
    // Noted before the await, so the monitor does not dial a second time while this request is
    // under way. Failed dials count too.
    this.#lastDial = Date.now();
    Meeting.log.requestMediaBridge();
    try {
      await conference.dial(number);
    } catch (error) {
      reportVideoError('Media Bridge Failed', error);
      return false;
    }
    Logger.info('Created Media Bridge');
    return true;
  }

  // Captions

  toggleTranscription({ enable = false, language = 'en' }: { enable?: boolean; language?: string }): void {
    const { conference } = this.#owner;
    if (!conference || enable === this.transcriptionRequested) return;
    const isRunning = conference.transcriptionStatus.toLowerCase() === 'on';
    // A transcriber that is already running keeps its language: if it runs in 'de' and 'en' is
    // asked for, 'de' is written. The language is written before the request, so it is in place
    // when the request appears.
    const running = isRunning ? Meeting.room.getTranscriberLanguage() : undefined;
    this.#owner.updateLocalProperty(TRANSCRIPTION_LANGUAGE, running || language);
    this.#owner.updateLocalProperty(REQUESTING_TRANSCRIPTION, enable);
    // While transcription is running, the new state is reported from here at once.
    if (isRunning) this.transcriptionStatusChanged(enable);
  }

  get transcriptionRequested(): boolean {
    return Boolean(this.#owner.conference?.getLocalProperty(REQUESTING_TRANSCRIPTION));
  }
  get transcriptionLanguage(): string {
    return String(this.#owner.conference?.getLocalProperty(TRANSCRIPTION_LANGUAGE) ?? '');
  }

  transcriptionStatusChanged(enabled: boolean, turnOff = true): void {
    VideoServerActions.transcriptionStatusChange(enabled);
    if (enabled) Meeting.log.turnOnCallCaptions(this.transcriptionLanguage);
    else if (turnOff) Meeting.log.turnOffCallCaptions();
  }

  // Encryption between participants

  toggleE2EE(enabled: boolean): void {
    const { conference, participantId } = this.#owner;
    if (!conference) return;
    const ownId = String(participantId);
    if (!conference.e2eeSupported) VideoServerActions.e2eeFailed(ownId);
    else if (conference.e2eeEnabled !== enabled) {
      Logger.info(`E2EE will be ${enabled ? 'enabled' : 'disabled'}`);
      conference.toggleE2EE(enabled);
      // where the service decides, it answers with `encryptionChanged`
      if (conference.e2eeEnabled === enabled)
        VideoServerActions.e2eeEnabled(ownId, enabled, this.#owner.channelInfo);
    }
    this.#syncE2eeState();
  }

  /** The service has switched it for the whole room. */
  encryptionChanged(enabled: boolean, reason?: E2eeDisableReason): void {
    const ownId = String(this.#owner.participantId);
    // A participant who is not in the store counts as unencrypted, so being told "off" then causes
    // no action.
    if (enabled !== Boolean(Meeting.participants.get(ownId)?.e2ee_enabled))
      VideoServerActions.e2eeEnabled(ownId, enabled, this.#owner.channelInfo);
    if (reason) VideoServerActions.e2eeEnded(reason, this.#owner.channelInfo);
    this.#syncE2eeState();
  }

  /**
   * A burst of changes ends in one report, 500 ms after the last of them. The conference is looked
   * up when the delay is over, since it may have been left by then.
   */
  readonly #syncE2eeState = debounce(() => {
    const { conference } = this.#owner;
    if (!conference?.joined) return;
    // One encrypted participant is enough to show the conference as on, even if the viewer's own
    // encryption is off.
    const isOn =
      conference.e2eeEnabled ||
      conference.getParticipants().some((one) => one.getProperty(E2EE_ENABLED) === 'true');
    VideoServerActions.e2eeConferenceSecurityLevel(isOn, this.#owner.channelInfo);
  }, SECURITY_SYNC_MS);

  // Effects

  /** True when the microphone is in the wanted state. */
  async toggleNoiseSuppression(enable = false): Promise<boolean> {
    const { localAudioTrack: track, micMediaStreamTrack } = this.#owner.local;
    // Without a track there is no effect: switching off succeeds at once, switching on is refused
    // below.
    const hasEffect = track?.hasEffect ?? false;
    if (hasEffect === enable) return true;
    if (!track || !NoiseSuppression.createEffect) return false;
    if (enable && micMediaStreamTrack?.readyState !== 'live') {
      Logger.error('NS: mic audio required');
      return false;
    }
    // A browser that reports no channel count is refused as well, because undefined is not 1.
    if (enable && micMediaStreamTrack?.getSettings().channelCount !== 1) {
      Logger.error('NS: mono audio required');
      return false;
    }
    Logger.info(`NS: Attempting to set enabled=${enable}`);
    try {
      const effect = enable ? NoiseSuppression.createEffect() : undefined;
      await track.setEffect(effect);
      // Awaited inside the try, so an effect that fails to start is taken off the track again.
      await effect?.isRunning();
      return true;
    } catch (error) {
      if (enable) await track.setEffect(undefined).catch(() => Logger.warn('NS: Failed to stop'));
      Logger.warn(`NS: Failed to set enabled=${enable}`, error);
      return false;
    }
  }

  /** Without `enable` it is switched to the other state. */
  async toggleBackgroundEffect(enable?: boolean, imageUrl?: string): Promise<void> {
    const effect = backgroundEffect();
    if (!effect) throw new Error('Effect is not available');
    const track = this.#owner.local.localVideoTrack;
    if (!track || !effect.isEnabled(track)) throw new Error('Effect cannot be applied');
    const isRunning = effect.isRunning();
    // With the effect running and `enable` true, the new image is all that changes; the track
    // keeps its effect.
    if (enable === true || !isRunning) await effect.setBackgroundImage(imageUrl);
    if (enable === true && isRunning) return;
    const next = enable ?? !isRunning;
    if (next) await effect.init(track.originalStream);
    try {
      await track.setEffect(next ? effect : undefined);
    } finally {
      // Reported even if setting the effect fails; the error still reaches the caller.
      VideoServerActions.receivedLocalVideoTrack(track, this.#owner.channelInfo);
    }
  }

  stop(): void {
    this.monitorSipGateway(false);
    this.#syncE2eeState.cancel();
  }
}
