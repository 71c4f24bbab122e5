export { ForceRoute } from './ForceRoute';
export { getDashboardUrl } from './getDashboardUrl';
export { locationReloadWithTimeOut } from './locationReloadWithTimeOut';
export { SignInFirst } from './SignInFirst';
export { signInAndReturn } from './signInAndReturn';
