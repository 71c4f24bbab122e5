export { AddressBookPage } from './AddressBookPage';
