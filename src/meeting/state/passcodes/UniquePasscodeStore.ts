import { CableChannel } from '@/core/channels';
import { AdditionalSecurityType } from '@/core/constants';
import { dispatch, type StoreEvents } from '@/core/dispatcher';
import { ConferenceCall } from '../conference';
import { InCallStore } from '../InCallStore';

/** A passcode that lets one invited person in, and nobody else. */
interface UniquePasscode {
  readonly participant_id: number;
  readonly passcode: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    UNIQUE_PASSCODES_UPDATED: { passcodes: readonly UniquePasscode[] };
  }
}

interface Events extends StoreEvents {
  UNIQUE_PASSCODES_UPDATED: [];
}

/** The passcodes of a meeting that gives each person their own: all for moderators, else the viewer's. */
class UniquePasscodes extends InCallStore<{ readonly passcodes: readonly UniquePasscode[] }, Events> {
  protected override handlers = this.handle({
    UNIQUE_PASSCODES_UPDATED: (state, { passcodes }, emit) => {
      state.passcodes = [...passcodes];
      emit('UNIQUE_PASSCODES_UPDATED');
    },
  });

  getUniquePasscode = (participantId: number): string | undefined =>
    this.state.passcodes.find(({ participant_id }) => participant_id === participantId)?.passcode;
}

export const UniquePasscodeStore = new UniquePasscodes({ passcodes: [] });

export const UniquePasscodesChannel = new CableChannel('UniquePasscodesChannel');

const receive = (passcodes: unknown) =>
  dispatch({ type: 'UNIQUE_PASSCODES_UPDATED', passcodes: passcodes as readonly UniquePasscode[] });

/** Meetings without passcodes of that kind have nothing to tell. */
export function subscribeToUniquePasscodeUpdates(): void {
  if (ConferenceCall.getAdditionalSecurityType() !== AdditionalSecurityType.UNIQUE_PASSCODES) return;
  UniquePasscodesChannel.on('CHANNEL_DATA_RECEIVED', receive);
  UniquePasscodesChannel.subscribe({ participant_token: ConferenceCall.getParticipantToken() });
}
export function unsubscribeToUniquePasscodeUpdates(): void {
  UniquePasscodesChannel.unsubscribe();
  UniquePasscodesChannel.off('CHANNEL_DATA_RECEIVED', receive);
}
