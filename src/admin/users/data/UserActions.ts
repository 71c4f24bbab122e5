/*
 * Checks hosts before they are sent and passes those without a fault on to `User`. A fault is a
 * message id; it is dispatched as the matching error action and also returned as `{ error }`, the
 * shape of a failed request, so a form handles both alike. Reading, uploading, deleting and
 * resending go straight through to `User`.
 */
import { dispatch } from '@/core/dispatcher';
import type { Outcome } from '@/core/requests';
import type { RecordId } from '@/core/resources';
import { isValidEmail } from '@/core/validation';
import type { MessageId } from '@/locales';
import type { ReceivedUser, UserAttributes } from './OrganizationUser';
import { OrganizationUsersStore } from './OrganizationUsersStore';
import { User } from './User';

/**
 * `undefined` means that nothing is wrong, which is what lets checks be chained with `??` until
 * one of them finds a fault.
 */
type Fault = MessageId | undefined;

function basicFault({ name, email, password }: UserAttributes): Fault {
  if (!name?.trim()) return 'errors.validation.required.name';
  if (!email?.trim()) return 'errors.validation.required.email';
  if (!isValidEmail(email)) return 'errors.validation.invalid.email';
  // Only an empty password is a fault. One that is left out passes, as it does for hosts who
  // choose their own by mail.
  return password === '' ? 'errors.validation.required.password' : undefined;
}

/**
 * Six characters are too few, seven are enough.
 */
const SHORTEST = 7;
function codeFault({ access_code, moderator_pin }: UserAttributes): Fault {
  // An empty code passes here; `changeFault` refuses it itself.
  if (access_code && access_code.length < SHORTEST) return 'errors.validation.access_code.length';
  return moderator_pin && moderator_pin.length < SHORTEST
    ? 'errors.validation.moderator_pin.length'
    : undefined;
}

function newFault(organizationID: RecordId, user: UserAttributes): Fault {
  const fault = basicFault(user);
  if (fault) return fault;
  // Looked up after `basicFault`, when the address is known to be filled in and well formed.
  if (OrganizationUsersStore.findByEmail(organizationID, user.email)) return 'errors.validation.unique.email';
  return (
    codeFault(user) ??
    (user.country_code ? undefined : 'errors.validation.required.country_code') ??
    (user.locale ? undefined : 'errors.validation.required.locale') ??
    (user.time_zone ? undefined : 'errors.validation.required.time_zone')
  );
}

function changeFault(organizationID: RecordId, user: UserAttributes): Fault {
  const other = OrganizationUsersStore.findByEmail(organizationID, user.email);
  // A host may keep their own address. Ids are compared as text, so that 12 and '12' are the same
  // host.
  if (other && String(other.id) !== String(user.id)) return 'errors.validation.unique.email';
  // Codes that haven't changed are missing from `user` and pass; '' means that someone emptied the
  // field.
  return (
    codeFault(user) ??
    (user.access_code === '' ? 'errors.validation.access_code.required' : undefined) ??
    (user.moderator_pin === '' ? 'errors.validation.moderator_pin.required' : undefined) ??
    basicFault(user)
  );
}

/** Reads and changes a company's hosts, and looks at what is sent before anything is. */
export const UserActions = {
  getAll: User.getAll,

  async create(organizationID: RecordId, user: UserAttributes): Promise<Outcome<ReceivedUser>> {
    const error = newFault(organizationID, user);
    if (!error) return User.create(organizationID, user);
    dispatch({ type: 'CREATE_USER_ERROR', error });
    return { error };
  },

  /** Tells how many could be added, and how many couldn't; or what is wrong with the first of them that is. */
  async createMultiple(organizationID: RecordId, users: readonly UserAttributes[]) {
    // One faulty host holds back the whole batch, and the first in the list decides the message.
    // Codes and addresses already in use aren't looked at here.
    const error = users.map(basicFault).find(Boolean);
    if (!error) return User.createMultiple(organizationID, users);
    dispatch({ type: 'CREATE_USER_ERROR', error });
    return { error };
  },

  async update(
    organizationID: RecordId,
    user: UserAttributes,
    held?: UserAttributes,
  ): Promise<Outcome<ReceivedUser>> {
    const error = changeFault(organizationID, user);
    if (!error) return User.update(organizationID, user, held);
    dispatch({ type: 'UPDATE_USER_ERROR', error });
    return { error };
  },

  uploadCSV: User.uploadCSV,
  delete: User.delete,
  resendWelcomeInvitation: User.resendWelcomeInvitation,
};
