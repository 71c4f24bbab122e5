/*
 * Holds the rules for who comes and who moderates, on top of the two id lists in the form. Ids are
 * kept there as strings, so each function converts a contact's id before it compares. Whoever
 * becomes moderator is invited too, and whoever is uninvited stops being one. getGuests leaves out
 * ids for which the form finds no person.
 */
import type { Contact, ContactId, ListedPerson } from '@/addressbook';
import { Features } from '@/core/features';
import { SchedulingDetailsStore as Form, SchedulingDetailsActions } from '../../details';

/** Invitations go by mail, and to phones where the brand sends text messages. */
export const canInvite = ({ email, mobile_phone }: Contact): boolean =>
  Boolean(email || (mobile_phone && Features.enabled('FEATURE_FLAG_ZRN_SMS_GATEWAY')));

export function invite(people: readonly Contact[]): void {
  const invited = Form.getSelectedParticipants();
  // With '1' invited and contacts 1, 2 and 2 given, this leaves '2' twice; the Set below makes it
  // one, and the result is '1', '2'.
  const added = people.map(({ id }) => String(id)).filter((id) => !invited.includes(id));
  if (added.length) SchedulingDetailsActions.setParticipants([...invited, ...new Set(added)]);
}

const moderators = () => Form.getState().participantsToBeModerator;
export const isToModerate = ({ id }: Pick<Contact, 'id'>) => moderators().includes(String(id));

/** Who moderates also comes. */
export function toggleModerator(contact: Contact): void {
  const id = String(contact.id);
  const others = moderators().filter((one) => one !== id);
  SchedulingDetailsActions.setParticipantsModerator(isToModerate(contact) ? others : [...others, id]);
  // Asks again after the action, so it sees the new state: true only if the contact has just been
  // made moderator.
  if (isToModerate(contact)) invite([contact]);
}

export function uninvite(gone: ContactId): void {
  const others = (ids: readonly string[]) => ids.filter((id) => id !== String(gone));
  SchedulingDetailsActions.setParticipants(others(Form.getSelectedParticipants()));
  if (isToModerate({ id: gone })) SchedulingDetailsActions.setParticipantsModerator(others(moderators()));
}

/** The people who come, in the order in which they were invited. */
export const getGuests = (): readonly ListedPerson[] =>
  Form.getSelectedParticipants().flatMap((id) => Form.findPerson(id) ?? []);
