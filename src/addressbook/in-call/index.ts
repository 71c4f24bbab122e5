export { InCallContactList } from './InCallContactList';
