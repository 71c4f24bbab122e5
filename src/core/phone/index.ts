export { PhoneNumberDisplay } from './PhoneNumberDisplay';
// 29 kB, gzipped: only screens that load late import this.
export { PhoneNumberUtils } from './PhoneNumberUtils';
