export {
  type Contact,
  type ContactId,
  type ListedPerson,
  phoneOf,
  type ReceivedContact,
} from './contacts/Contact';
export { ContactActions } from './contacts/ContactActions';
export { ContactStore } from './contacts/ContactStore';
export { GroupActions } from './groups/GroupActions';
export { GroupStore } from './groups/GroupStore';
