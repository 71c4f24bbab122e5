export { InvitePanel } from './InvitePanel';
