/*
 * Reduces phone actions to one state of the viewer's audio, and sends the shared player's sound to
 * the preferred speaker. Connection and call are tracked apart: a lost connection clears protocol
 * and quality but leaves the session status, while the end of a call clears all of them. Handlers
 * that move the sound wait for AudioOutputStore first, so that it has dealt with the action before
 * its preferred device is read.
 */
import { castDraft, type Draft } from 'immer';
import { type AnyAction, Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import { AudioOutputStore } from '../devices/AudioOutputStore';
import { type AudioPlayer, sharedPlayer } from '../players/AudioPlayer';
import type { VideoConfiguration } from '../players/VideoStore';

export const PhoneSessionStatus = {
  OFF_CALL: 'OFF_CALL',
  JOINING_CALL: 'joining_call',
  ON_CALL: 'on_call',
} as const;
export type PhoneSessionStatus = (typeof PhoneSessionStatus)[keyof typeof PhoneSessionStatus];

interface PhoneState {
  readonly videoConfig: VideoConfiguration | undefined;
  readonly userAgentConnected: boolean;
  readonly sessionStatus: PhoneSessionStatus;
  readonly connectionProtocol: string | undefined;
  /** Nothing while it isn't known. */
  readonly goodQuality: boolean | undefined;
}

interface PhoneEvents extends StoreEvents {
  RECEIVE_PHONE_CONFIG: [];
}

const INITIAL: PhoneState = {
  videoConfig: undefined,
  userAgentConnected: false,
  sessionStatus: PhoneSessionStatus.OFF_CALL,
  connectionProtocol: undefined,
  goodQuality: undefined,
};

/**
 * Leaves sessionStatus alone, so a call whose connection drops still counts as on call.
 */
function disconnect(state: Draft<PhoneState>): void {
  state.userAgentConnected = false;
  state.connectionProtocol = undefined;
  state.goodQuality = undefined;
}

function hangUp(state: Draft<PhoneState>): void {
  state.sessionStatus = PhoneSessionStatus.OFF_CALL;
  disconnect(state);
}

/** The viewer's audio: whether it is connected, where the call stands, how good it is. */
class PhoneSession extends Store<PhoneState, PhoneEvents> {
  readonly #player: Pick<AudioPlayer, 'setOutput'>;

  constructor(dispatcher = Dispatcher, player: Pick<AudioPlayer, 'setOutput'> = sharedPlayer) {
    super(INITIAL, dispatcher);
    this.#player = player;
  }

  protected override handlers = this.handle({
    RECEIVE_PHONE_CONFIG: (state, { config }, emit) => {
      // An absent video part becomes an empty object, which is truthy, so getVideoConfig throws
      // only while no config has come since the start or the last reset.
      state.videoConfig = castDraft(config.video ?? {});
      emit('RECEIVE_PHONE_CONFIG');
    },
    PHONE_CONNECTED: (state) => {
      state.userAgentConnected = true;
    },
    PHONE_DISCONNECTED: disconnect,
    PHONE_CALL_STARTING: (state) => {
      this.#followSpeaker();
      state.sessionStatus = PhoneSessionStatus.JOINING_CALL;
    },
    PHONE_CALL_ACCEPTED: (state) => {
      state.sessionStatus = PhoneSessionStatus.ON_CALL;
    },
    PHONE_CALL_TERMINATED: hangUp,
    PHONE_CALL_CANCELLED: hangUp,
    PHONE_PROTOCOL: (state, { protocol }) => {
      state.connectionProtocol = protocol;
    },
    PHONE_GOOD_QUALITY: (state) => {
      state.goodQuality = true;
    },
    PHONE_POOR_QUALITY: (state) => {
      state.goodQuality = false;
    },
    SAVE_MEDIA_DEVICES: () => this.#followSpeaker(),
    MEDIA_DEVICES_GOT_DEVICES: () => this.#followSpeaker(),
    ACCOUNT_SIGN_OUT: (state) => {
      // INITIAL names every field of the state, so nothing of the old account's call survives the
      // assignment.
      Object.assign(state, INITIAL);
    },
  });

  getVideoConfig(): VideoConfiguration {
    if (!this.state.videoConfig) throw new Error('Phone#getVideoConfig called b4 Store bootstrapped');
    return this.state.videoConfig;
  }
  isUserAgentConnected = () => this.state.userAgentConnected;
  getSessionStatus = () => this.state.sessionStatus;
  isJoiningCall = () => this.state.sessionStatus === PhoneSessionStatus.JOINING_CALL;
  isOnCall = () => this.state.sessionStatus === PhoneSessionStatus.ON_CALL;
  getConnectionProtocol = () => this.state.connectionProtocol;
  isGoodQuality = () => this.state.goodQuality;

  /** A new meeting starts afresh, and silently: it arrives with the next action. */
  protected override receive(action: AnyAction): void {
    // Bypasses the handlers, so this action must not be given one above: it would never run.
    if (action.type === 'RESET_CONFERENCE_CALL_STORES') this.state = INITIAL;
    else super.receive(action);
  }

  #followSpeaker(): void {
    this.waitFor(AudioOutputStore);
    // Without a preferred device, setOutput gets undefined and takes it as ''. That returns the
    // sound to the system's choice if a speaker was set before, and otherwise does nothing.
    void this.#player.setOutput(AudioOutputStore.getPreferredDevice()?.deviceId);
  }
}

export const Phone = new PhoneSession();
