export { TimeZoneChoice } from './TimeZoneChoice';
