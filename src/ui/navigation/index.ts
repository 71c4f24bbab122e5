export { ForceRoute } from './ForceRoute';
export { getDashboardUrl } from './getDashboardUrl';
export { locationReloadWithTimeOut } from './locationReloadWithTimeOut';
export { signInAndReturn } from './signInAndReturn';
