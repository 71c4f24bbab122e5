export { TimezoneProvider } from './TimezoneProvider';
