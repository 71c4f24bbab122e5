// 29 kB, gzipped: only screens that load late import this.
export { PhoneNumberDisplay } from './PhoneNumberDisplay';
export { PhoneNumberUtils } from './PhoneNumberUtils';
