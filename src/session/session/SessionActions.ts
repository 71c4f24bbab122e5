/*
 * Turns what came of loading the session into actions that the Session store handles; SessionAPI
 * hands its answers and failures on here.
 */
import { dispatch } from '@/core/dispatcher';
import type { SessionRecord } from './SessionStore';

export const SessionActions = Object.freeze({
  receiveSession: (session: SessionRecord) => dispatch({ type: 'RECEIVE_SESSION', session }),
  receiveSessionError: (error: string) => dispatch({ type: 'RECEIVE_SESSION_ERROR', error }),
  reset: () => dispatch({ type: 'SESSION_RESET' }),
});
