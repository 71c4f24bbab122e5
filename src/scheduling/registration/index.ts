export { WebinarPage } from './WebinarPage';
export { WebinarRegistrationPage } from './WebinarRegistrationPage';
