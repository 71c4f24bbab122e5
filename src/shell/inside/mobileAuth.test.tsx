// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { RequestError, RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { InEnglish } from '@/ui/text/InEnglish';
import { MobileAuthLanding } from './MobileAuthLanding';

/**
 * A function, so the rejected promise comes into being when the login is called. One made while
 * the module loads would be reported as unhandled.
 */
const refuse = () => Promise.reject(new RequestError('This link has expired', 401));
const MISSING = `/login?errors=${encodeURIComponent('Missing required parameters for SSO')}`;

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

// Each row holds a query, an optional answer to the login, and the place reached. The keys come in
// snake case and camel case, and both have to be understood. Places outside the service end at
// "/", though the sign-in itself still goes ahead.
it.each([
  ['onetime_token=t&host_id=7&redirect_url=/conf/drive', undefined, '/conf/drive'],
  ['login_token_public_key=k&hostId=7&redirectUrl=https://evil.example/', undefined, '/'],
  ['onetime_token=t&host_id=7&redirect_url=//evil.example', undefined, '/'],
  // browsers leave tabs out of addresses
  ['onetime_token=t&host_id=7&redirect_url=/%09/evil.example', undefined, '/'],
  ['onetime_token=t&host_id=7', undefined, MISSING],
  ['onetime_token=t&host_id=7&redirect_url=/conf', refuse, '/login?errors=This%20link%20has%20expired'],
])('signs in with %s', async (query, answer, place) => {
  // Both ways of leaving write into one list, so comparing it with a single place also proves that
  // nobody is sent on twice.
  const gone: string[] = [];
  vi.spyOn(RequestHelper, 'post').mockResolvedValue({});
  const login = vi.spyOn(RequestHelper, 'postJSON').mockImplementation(answer ?? (async () => ({})));
  vi.spyOn(RequestHelper, 'goToUrl').mockImplementation((url) => void gone.push(url));
  vi.spyOn(RequestHelper, 'navigate').mockImplementation((to) => void gone.push(to as string));
  // "own" is none of the landing's keys: it shows that the page takes out its own parameters and
  // leaves others alone.
  RequestHelper.history.replace(`/mobile_auth?${query}&own=1`);
  render(
    <InEnglish>
      <MobileAuthLanding />
    </InEnglish>,
  );
  await vi.waitFor(() => expect(gone).toEqual([place]));
  // The token has to be gone from the address, whether the sign-in worked or not.
  expect(location.search).toBe('?own=1');
  // Without a place to go, the landing turns back before any login, so there is no call to look
  // at. No query asks to be remembered, hence the 0.
  if (place !== MISSING)
    expect(login.mock.lastCall?.[1]).toMatchObject({ host_id: '7', remember_me: 0, mobile_auth: true });
});

it.each([
  ['another', 'Switch account', 7, 1],
  ['another', 'Stay in my account', 7, 0],
  ['their own', undefined, 5, 0],
])('signs nobody out of their account unless they say so: %s, %s', async (_, name, hostId, logins) => {
  vi.spyOn(Account, 'isGuest').mockReturnValue(false);
  // Whatever is asked of the account gives 5, its id included. A link for host 7 therefore belongs
  // to another account and brings up the question; one for host 5 goes straight on.
  vi.spyOn(Account, 'get').mockReturnValue(5 as never);
  const signOut = vi.spyOn(RequestHelper, 'post').mockResolvedValue({});
  const login = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({});
  const go = vi.spyOn(RequestHelper, 'goToUrl').mockReturnValue();
  RequestHelper.history.replace(`/mobile_auth?onetime_token=t&host_id=${hostId}&redirect_url=/conf`);
  render(
    <InEnglish>
      <MobileAuthLanding />
    </InEnglish>,
  );
  if (name) {
    const button = await screen.findByRole('button', { name });
    // While the question is open, nothing may have been sent and nobody may have been moved.
    expect([signOut, login, go].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0]);
    fireEvent.click(button);
    // a second tap takes nobody elsewhere
    if (!logins) fireEvent.click(button);
  }
  await vi.waitFor(() => expect(go).toHaveBeenCalledWith('/conf'));
  // Switching gives 1, 1, 1: signed out, signed in, moved. Staying gives 0, 0, 1 even after two
  // taps, and so does a link to their own account.
  expect([signOut, login, go].map(({ mock }) => mock.calls.length)).toEqual([logins, logins, 1]);
});
