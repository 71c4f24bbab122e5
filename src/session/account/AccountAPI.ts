import { settingsRequests } from './settingsRequests';
import { signInRequests } from './signInRequests';

/** The requests about the account. Their outcome becomes actions, so none of them rejects but `ssoLogin`. */
export const AccountAPI = Object.freeze({ ...signInRequests, ...settingsRequests });
