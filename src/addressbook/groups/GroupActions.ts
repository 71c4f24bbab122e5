/*
 * Sends the viewer's changes to their groups to the service and dispatches the results, which the
 * group store takes up. Creating and updating check the name first and stop without a request if
 * it is refused; otherwise `settle` runs the request with the callbacks given here. The bare
 * import of the store makes sure that its module has run before anything is dispatched.
 */
import { dispatch } from '@/core/dispatcher';
import { deleteOnce, type Outcome, RequestHelper, refusalOf, settle } from '@/core/requests';
import type { MessageId } from '@/locales';
import type { ContactGroup, GroupDetails, ReceivedGroup } from './ContactGroup';
import type { GroupRequest } from './GroupStore';
import './GroupStore';

const PATH = '/group/';
const LONGEST_NAME = 255;

/**
 * Spread into the options of `settle`, so that every kind of request announces its start and end
 * under its own type.
 */
const framed = (requestType: GroupRequest) => ({
  starting: () => dispatch({ type: 'GROUP_API_REQUEST_STARTING', requestType }),
  done: () => dispatch({ type: 'GROUP_API_REQUEST_DONE', requestType }),
});

type Fault = readonly [text: MessageId, error: string];

/**
 * A name of 255 characters passes, one of 256 doesn't. `length` counts UTF-16 units, so many emoji
 * count as two or more.
 */
function faultOf({ name }: GroupDetails): Fault | undefined {
  if (!name) return ['errors.group.no_name', 'A group must have a name'];
  return name.length > LONGEST_NAME
    ? ['errors.group.long_name', 'A group name must be less than 255 characters']
    : undefined;
}
/**
 * Wraps the ids as the service takes them: [3, 8] becomes [{ id: 3 }, { id: 8 }].
 */
const membersOf = ({ members }: GroupDetails) => members.map((id) => ({ id }));

/** Tells the stores in English, and the caller by a text's id. */
const failing = (
  type: 'CREATE_GROUP_ERROR' | 'UPDATE_GROUP_ERROR' | 'DELETE_GROUP_ERROR',
  [reason, error]: Fault,
) => ({
  reason: (failure: unknown) => refusalOf(failure, reason),
  fail: () => dispatch({ type, error }),
});
/**
 * Gives a refused form the same outcome shape as a failed request. Nothing was sent, so no
 * starting or done action is dispatched.
 */
function refuse(type: 'CREATE_GROUP_ERROR' | 'UPDATE_GROUP_ERROR', fault: Fault) {
  failing(type, fault).fail();
  return { error: fault[0] };
}

export const GroupActions = {
  getAll: () =>
    settle(() => RequestHelper.getJSON<readonly ReceivedGroup[]>(PATH), {
      ...framed('getAll'),
      succeed: (groups) => dispatch({ type: 'RECEIVE_GROUPS', groups }),
      reason: 'errors.fetch',
      fail: () =>
        dispatch({ type: 'RECEIVE_GROUPS_ERROR', error: 'There was an error fetching your groups' }),
    }),

  async create(group: GroupDetails): Promise<Outcome<ReceivedGroup>> {
    const fault = faultOf(group);
    if (fault) return refuse('CREATE_GROUP_ERROR', fault);
    const body = { name: group.name, group_data: membersOf(group) };
    return settle(() => RequestHelper.postJSON<ReceivedGroup>(PATH, body), {
      ...framed('create'),
      succeed: (created) => dispatch({ type: 'CREATE_GROUP', group: created }),
      ...failing('CREATE_GROUP_ERROR', ['errors.group.save', 'There was an error creating the group']),
    });
  },

  /** `known`: what it was when the form was opened. What is changed elsewhere meanwhile stays so. */
  async update({
    id,
    known,
    ...group
  }: GroupDetails & { readonly id: number; readonly known?: GroupDetails }): Promise<Outcome> {
    const fault = faultOf(group);
    // Below, an unchanged name is left out of the body, because spreading `false` adds nothing.
    // Without `known` the name is always sent and `known_members` never. The members go in full
    // either way.
    if (fault) return refuse('UPDATE_GROUP_ERROR', fault);
    // The members go as a text here, unlike those of a new group.
    const body = {
      ...(group.name !== known?.name && { name: group.name }),
      group_data: JSON.stringify(membersOf(group)),
      ...(known && { known_members: known.members }),
    };
    return settle(() => RequestHelper.putJSON<{ address_book_group: ReceivedGroup }>(`${PATH}${id}`, body), {
      ...framed('update'),
      // The group comes wrapped in `address_book_group` here, whereas creation returns it bare.
      succeed: (answer) => dispatch({ type: 'UPDATE_GROUP', group: answer.address_book_group }),
      ...failing('UPDATE_GROUP_ERROR', ['errors.group.save', 'There was an error updating the group']),
    });
  },

  // The store is told with the group passed in, not with the service's answer; its id is all that
  // is needed to remove it.
  delete: (group: Pick<ContactGroup, 'id'>) =>
    settle(() => deleteOnce(`${PATH}${group.id}`), {
      ...framed('delete'),
      succeed: () => dispatch({ type: 'DELETE_GROUP', group }),
      ...failing('DELETE_GROUP_ERROR', ['errors.group.delete', 'There was an error deleting the group']),
    }),
};
