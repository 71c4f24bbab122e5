export { WebinarRegistrationPage } from './WebinarRegistrationPage';
