import { dispatch } from '@/core/dispatcher';
import { messageOf } from '@/core/errors';
import { ResourceActions, ResourceApi, ResourceServerActions } from '@/core/resources';
import './DialInNumbersStore';

const PATH = '/dial_in_numbers';

class Api extends ResourceApi<'DIAL_IN_NUMBERS'> {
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

class Actions extends ResourceActions<'DIAL_IN_NUMBERS'> {
  /** What the signed-in account can use; {number_type: 1} gives its personal numbers, a meeting's id the meeting's. */
  async getAccountNumbers(params?: { number_type?: number; conference_call_id?: string }) {
    const outcome = await this.index(params);
    // A meeting that is open looks its numbers up in the list.
    dispatch({ type: 'RECEIVE_DIAL_IN_NUMBERS' });
    return outcome;
  }

  /** Every account and meeting that has the one number gets the other. */
  rehome(sourceId: number, destinationId: number) {
    return (this.api as Api).rehome(sourceId, destinationId);
  }
}

export const DialInNumberActions = new Actions(
  new Api(PATH, new ResourceServerActions('DIAL_IN_NUMBERS')),
  'DIAL_IN_NUMBERS',
);
