export { ForceRoute } from './ForceRoute';
export { getDashboardUrl } from './getDashboardUrl';
export { rememberPlace } from './rememberPlace';
export { SignInFirst } from './SignInFirst';
export { signInAndReturn, signInPath, signUpPath } from './signInAndReturn';
