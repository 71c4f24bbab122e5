export type { Contact } from './contacts/Contact';
export { ContactActions } from './contacts/ContactActions';
export { ContactStore } from './contacts/ContactStore';
