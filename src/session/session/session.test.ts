/*
 * Checks the Session store through real dispatches: the order of its two error events, and that a
 * getter throws as long as no record has come.
 */
import { expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Session } from './index';

it('tells a failed load before the error, and throws for questions that come too early', () => {
  const happened: string[] = [];
  Session.on('ERROR', () => happened.push('ERROR')).on('LOAD_ERROR_EVENT', () => happened.push('LOAD'));
  dispatch({ type: 'RECEIVE_SESSION_ERROR', error: 'errors.session.get' });
  expect(happened).toEqual(['LOAD', 'ERROR']);
  expect(() => Session.getSSO()).toThrow('Session#get called before the Store is bootstraped');
});
