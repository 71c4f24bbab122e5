export { ForceRoute } from './ForceRoute';
export { getDashboardUrl } from './getDashboardUrl';
export { SignInFirst } from './SignInFirst';
export { signInAndReturn, signInPath, signUpPath } from './signInAndReturn';
