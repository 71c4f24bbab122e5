import { Logger } from '@/core/errors';
import { EndpointMessageTypes } from '../../conferencing';
import { Meeting } from '../../MeetingLink';
import { reportVideoError } from '../VideoHelpers';
import type { ConferenceStay } from './ConferenceStay';
import { isSipGateway, isTranscriber } from './EndpointMap';

/** The conference's subject while its sound also goes to the telephone network. */
const BRIDGED = 'MediaBridged';
const BRIDGE = 'Media Bridge';
const GATEWAY_WAIT_MS = 3_000;
const GATEWAY_CHECK_MS = 1_000;
const DIAL_GRACE_MS = 5_000;

/** Brings the sound of the telephone network into a conference, by a gateway that takes part in it. */
export class TelephoneBridge {
  readonly #owner: ConferenceStay;
  subject = '';
  #lastDial = Number.NEGATIVE_INFINITY;
  #gatewayMonitor: ReturnType<typeof setInterval> | undefined;
  /** Who waits for the sound of the telephone network. */
  readonly #waiting = new Set<() => void>();

  constructor(owner: ConferenceStay) {
    this.#owner = owner;
  }

  /** Whether there is a telephone network that it could be connected to. */
  get isPossible(): boolean {
    return this.#owner.conference?.sipCallingSupported === true;
  }

  /** Answers whether the bridge is there: what was only dialled carries no sound. */
  async createMediaBridge(requested = false): Promise<boolean> {
    const { conference, participantId } = this.#owner;
    // a deployment without a way into the telephone network is no failure
    if (!conference?.sipCallingSupported) {
      Logger.warn(BRIDGE, 'Unavailable');
      return false;
    }
    if (this.#gateways().length > 0) {
      Logger.info('Media Bridge Skipped');
      return true;
    }
    if (conference.moderator) {
      // another one may have dialled just now
      if (this.subject === BRIDGED && (await this.#waitForGateway())) return true;
      return (await this.#callSipGateway()) && this.#expectGateway();
    }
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
    return this.#expectGateway();
  }

  /** The sound of the telephone network is here. One gateway is enough: the newest. */
  gatewayArrived(endpointId: string): void {
    const { conference } = this.#owner;
    if (conference?.moderator)
      for (const other of this.#gateways())
        if (other !== endpointId) conference.kick(other, 'new SIP gateway');
    for (const tell of this.#waiting) tell();
  }

  /** Moderators see to it that the bridge stays up. */
  monitorSipGateway(on: boolean): void {
    clearInterval(this.#gatewayMonitor);
    if (!on) return;
    this.#gatewayMonitor = setInterval(() => {
      if (!this.#owner.conference) return this.monitorSipGateway(false);
      const isDialling = Date.now() - this.#lastDial <= DIAL_GRACE_MS;
      if (this.subject !== BRIDGED || isDialling || this.#gateways().length > 0) return;
      Logger.info('Media Bridge retry');
      void this.#callSipGateway();
    }, GATEWAY_CHECK_MS);
  }

  #gateways(): string[] {
    const participants = this.#owner.conference?.getParticipants() ?? [];
    return participants
      .filter((one) => isSipGateway(one) && !isTranscriber(one))
      .map(({ endpointId }) => endpointId);
  }

  async #expectGateway(): Promise<boolean> {
    const isHere = await this.#waitForGateway();
    if (!isHere) reportVideoError(BRIDGE, new Error('SIP gateway timeout'));
    return isHere;
  }

  #waitForGateway(): Promise<boolean> {
    if (this.#gateways().length > 0) return Promise.resolve(true);
    return new Promise((resolve) => {
      const settle = (isHere: boolean) => {
        clearTimeout(timer);
        this.#waiting.delete(arrive);
        resolve(isHere);
      };
      const arrive = () => settle(true);
      const timer = setTimeout(() => settle(false), GATEWAY_WAIT_MS);
      this.#waiting.add(arrive);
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
    if (!this.subject) {
      this.subject = BRIDGED;
      conference.setSubject(BRIDGED);
    }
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
}
