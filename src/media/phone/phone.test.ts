/*
 * Drives the shared Phone store through PhoneActions, each step building on the state that the one
 * before left.
 */
import { expect, test } from 'vitest';
import { Phone } from './Phone';
import { PhoneActions } from './PhoneActions';

test('forgets protocol and quality with the connection, not that a call runs', () => {
  PhoneActions.phoneConnected();
  PhoneActions.phoneCallAccepted();
  PhoneActions.connectionPoorQuality();
  PhoneActions.phoneDisconnected();
  expect([Phone.isOnCall(), Phone.isUserAgentConnected(), Phone.isGoodQuality()]).toEqual([
    true,
    false,
    undefined,
  ]);
  // The lost connection kept the call; only this ends it.
  PhoneActions.phoneCallTerminated();
  expect(Phone.getSessionStatus()).toBe('OFF_CALL');
});
