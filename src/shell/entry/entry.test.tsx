// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { OrganizationsActions } from '@/session/organization';
import { SiteContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import { LoginForm } from '../login/LoginForm';
import { ResetPasswordRequestForm } from '../login/ResetPasswordRequestForm';
import { OtpForm } from '../one-time-code/OtpForm';
import { SignUpForm } from '../sign-up/SignUpForm';
import { SignUpStore } from '../sign-up/SignUpStore';
import { SignUpUrlStep } from '../sign-up/SignUpUrlStep';

const open = (address: string, page: ReactNode) =>
  render(
    <InEnglish>
      <MemoryRouter initialEntries={[address]}>{page}</MemoryRouter>
    </InEnglish>,
  );
beforeEach(() => {
  applyDefaultFeatureFlags();
  vi.spyOn(RequestHelper, 'getJSON').mockReturnValue(new Promise(() => undefined));
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

describe('the meeting that somebody was invited to', () => {
  const place = 'redirectTo=%2Fconf%2Fcall%2F123456';
  it.each([
    ['to sign up', <LoginForm key="1" />, `/login/sign-up?code=7&${place}`],
    ['for a new password', <LoginForm key="2" />, `/login/reset-password?code=7&${place}`],
    ['to sign in', <SignUpForm key="3" />, `/login/login?code=7&${place}`],
    ['back to the form', <ResetPasswordRequestForm key="4" />, `/login/login?code=7&${place}`],
  ])('comes along on the way %s', (_, page, target) => {
    open(`/login/login?${place}&code=7`, page);
    const links = screen.getAllByRole('link').map((link) => link.getAttribute('href'));
    expect(links).toContain(target);
  });

  it('opens after the mailed code, also when the page was loaded anew meanwhile', async () => {
    vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({ id: 1 });
    const signedIn = vi.fn();
    Account.on('SIGN_IN_EVENT', signedIn);
    open(`/login/login?${place}`, <OtpForm />);
    await userEvent.click(screen.getAllByRole('textbox')[0]!);
    await userEvent.keyboard('123456');
    await vi.waitFor(() =>
      expect(signedIn).toHaveBeenCalledWith(expect.objectContaining({ redirectTo: '/conf/call/123456' })),
    );
  });
});

it('asks for the company’s address again at “Next”, where nobody can type one', async () => {
  Dispatcher.dispatch({
    type: 'SIGN_UP_ACCOUNT',
    company: 'Café',
    name: 'C',
    email: 'c@x.example',
    auth_token: '',
  });
  Dispatcher.dispatch({ type: 'SIGN_UP_PASSWORD', password: 'secret' });
  const propose = vi.spyOn(OrganizationsActions, 'generateSubdomain').mockResolvedValue(undefined as never);
  const create = vi.spyOn(OrganizationsActions, 'create').mockResolvedValue(undefined as never);
  open(
    '/sign-up/url',
    <SiteContext value={{ has_organizations: false }}>
      <SignUpUrlStep />
    </SiteContext>,
  );
  act(() => Dispatcher.dispatch({ type: 'GENERATE_SUBDOMAIN_ERROR', error: 'lost' }));
  await userEvent.click(screen.getByRole('checkbox'));
  await userEvent.click(screen.getByRole('button', { name: 'Next' }));
  expect([propose.mock.calls.length, create.mock.calls.length]).toEqual([2, 0]);
  act(() => Dispatcher.dispatch({ type: 'GENERATE_SUBDOMAIN', subdomain: 'cafe' }));
  expect(SignUpStore.get('subdomain')).toBe('cafe');
  expect(create).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ subdomain: 'cafe' }));

  // Somebody else was faster.
  vi.spyOn(OrganizationsActions, 'checkSubdomainValidity').mockResolvedValue(undefined as never);
  act(() => Dispatcher.dispatch({ type: 'ORGANIZATIONS_CREATE_ERROR', error: new Error('refused') }));
  const taken = { subdomain: 'cafe', subdomain_available: false, invalid_reason: 'In use.' };
  act(() => Dispatcher.dispatch({ type: 'SUBDOMAIN_VALIDITY', ...taken }));
  expect(screen.getByRole('alert').textContent).toMatch(/press Next again/);
  act(() => Dispatcher.dispatch({ type: 'GENERATE_SUBDOMAIN', subdomain: 'cafe-2' }));
  await userEvent.click(screen.getByRole('button', { name: 'Next' }));
  expect(create).toHaveBeenLastCalledWith(expect.objectContaining({ subdomain: 'cafe-2' }));
});
