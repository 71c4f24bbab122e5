import { dispatch } from '@/core/dispatcher';
import { messageOf } from '@/core/errors';
import { settle } from '@/core/requests';
import { ResourceActions, ResourceApi, ResourceServerActions } from '@/core/resources';
import type { NumberList } from './DialInNumbersStore';

const PATH = '/dial_in_numbers';

/** What it means to replace a number. */
export interface Rehoming {
  /** How many hosts and planned meetings have it; a series counts as one. */
  readonly hosts: number;
  readonly meetings: number;
  /** The numbers that all of them could use. */
  readonly destination_ids: readonly number[];
}

class Api extends ResourceApi<NumberList> {
  rehoming(source_id: number) {
    return settle(() => this.requests.getJSON<Rehoming>(`${PATH}/rehome`, { source_id }));
  }

  rehome(source_id: number, destination_id: number) {
    return this.request(
      'REHOME',
      () => this.requests.putJSON(`${PATH}/rehome`, { source_id, destination_id }),
      {
        tag: `${PATH}#rehome`,
        succeed: () => dispatch({ type: 'REHOME_SUCCESS' }),
        fail: (error) => dispatch({ type: 'REHOME_ERROR', error: messageOf(error) }),
      },
    );
  }
}

class Actions extends ResourceActions<NumberList> {
  constructor(list: NumberList) {
    super(new Api(PATH, new ResourceServerActions<NumberList>(list)), list);
  }

  /** What the signed-in account can use. */
  async getAccountNumbers() {
    const outcome = await this.index();
    // A meeting that is open looks its numbers up in the list.
    dispatch({ type: 'RECEIVE_DIAL_IN_NUMBERS' });
    return outcome;
  }

  rehoming(sourceId: number) {
    return (this.api as Api).rehoming(sourceId);
  }

  /** Every account and meeting that has the one number gets the other. */
  rehome(sourceId: number, destinationId: number) {
    return (this.api as Api).rehome(sourceId, destinationId);
  }
}

/** Each works on the list of the store with its name. */
export const DialInNumberActions = new Actions('DIAL_IN_NUMBERS');
/** `index({ number_type: DialInNumberType.PERSONAL })` */
export const PersonalNumberActions = new Actions('PERSONAL_DIAL_IN_NUMBERS');
/** `index({ conference_call_id })` */
export const MeetingNumberActions = new Actions('MEETING_DIAL_IN_NUMBERS');
/** `index({ organization_id, … })` */
export const CompanyNumberActions = new Actions('COMPANY_DIAL_IN_NUMBERS');
