/*
 * Runs openingNotice over sample queries and compares the whole notice, which pins the reason that
 * wins when a query carries several, whatever their order, and that an empty errors value gives
 * none.
 */
import { expect, it } from 'vitest';
import { openingNotice } from './openingNotice';

const expired = 'login_page.alert.password_link_expired';
const asked = { content: 'login_page.alert.session_expired', type: 'warning' };

it.each([
  ['?passwordLinkExpired=1&errors=Oops&redirectTo=/x', { content: expired }],
  ['?errors=Oops&redirectTo=/x', { content: { text: 'Oops' } }],
  ['?redirectTo=/x', asked],
  ['?redirectTo=/x&visitEnded=1', { content: 'login_page.alert.visit_ended' }],
  ['?sessionExpired=1', asked],
  ['?errors=', undefined],
])('%s opens the sign-in form with one reason', (search, notice) =>
  expect(openingNotice(search)).toEqual(notice),
);
