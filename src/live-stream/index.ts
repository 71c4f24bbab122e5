export { LiveStreamPage } from './LiveStreamPage';
