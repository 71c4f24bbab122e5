export {
  type Contact,
  type ContactDetails,
  type ContactId,
  type ContactType,
  type CreationMethod,
  type ListedPerson,
  phoneOf,
  type ReceivedContact,
} from './contacts/Contact';
export { ContactActions } from './contacts/ContactActions';
export { ContactStore } from './contacts/ContactStore';
export type { ContactGroup, GroupDetails } from './groups/ContactGroup';
export { GroupActions } from './groups/GroupActions';
export { GroupStore } from './groups/GroupStore';
