export { ContactRow, reachOf } from './ContactRow';
