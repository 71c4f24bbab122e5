/*
 * Switches end-to-end encryption for one stay and reports how it stands. A change starts here with
 * `toggleE2EE` or comes from the service through `encryptionChanged`; both end in one debounced
 * sync, which works out the state of the whole room. `stop` drops a sync that still waits.
 */
import { debounce } from 'es-toolkit';
import type { E2eeDisableReason } from '@/core/constants';
import { Logger } from '@/core/errors';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { Meeting } from '../../MeetingLink';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { ConferenceStay } from './ConferenceStay';

const SECURITY_SYNC_MS = 500;

/** The conference's encryption from end to end: on for everybody, or for nobody. */
export class Encryption {
  readonly #owner: ConferenceStay;

  constructor(owner: ConferenceStay) {
    this.#owner = owner;
  }

  toggleE2EE(enabled: boolean): void {
    const { conference, participantId } = this.#owner;
    if (!conference) return;
    const ownId = String(participantId);
    // Without support only the failure is reported, and nothing is switched.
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
    // Reported only when the stored participant says otherwise, so a known state isn't announced
    // twice; an unknown participant counts as off.
    if (enabled !== Boolean(Meeting.participants.get(ownId)?.e2ee_enabled))
      VideoServerActions.e2eeEnabled(ownId, enabled, this.#owner.channelInfo);
    if (reason) VideoServerActions.e2eeEnded(reason, this.#owner.channelInfo);
    this.#syncE2eeState();
  }

  /**
   * Calls at 0 and 300 ms lead to one run at 800 ms. The conference is read only then, as it may
   * have ended meanwhile.
   */
  readonly #syncE2eeState = debounce(() => {
    const { conference } = this.#owner;
    if (!conference?.joined) return;
    // One encrypting endpoint is enough. The others' property is compared as the text 'true', not
    // as a boolean.
    const isOn =
      conference.e2eeEnabled ||
      conference
        .getParticipants()
        .some((one) => one.getProperty(ConferencePropertyKey.E2EE_ENABLED) === 'true');
    VideoServerActions.e2eeConferenceSecurityLevel(isOn, this.#owner.channelInfo);
  }, SECURITY_SYNC_MS);

  stop(): void {
    this.#syncE2eeState.cancel();
  }
}
