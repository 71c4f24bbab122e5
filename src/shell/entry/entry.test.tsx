// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { LocalKeys } from '@/core/constants';
import { Dispatcher } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { SiteContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import { LoginForm } from '../login/LoginForm';
import { LoginRoutes } from '../login/LoginRoutes';
import { ResetPasswordRequestForm } from '../login/ResetPasswordRequestForm';
import { OtpForm } from '../one-time-code/OtpForm';
import { SignUpForm } from '../sign-up/SignUpForm';
import { SignUpUrlStep } from '../sign-up/SignUpUrlStep';

/**
 * Puts the address into a memory router, so a form reads its query from there while the address of
 * the jsdom window stays as it was.
 */
const open = (address: string, page: ReactNode) =>
  render(
    <InEnglish>
      <MemoryRouter initialEntries={[address]}>{page}</MemoryRouter>
    </InEnglish>,
  );
beforeEach(() => {
  applyDefaultFeatureFlags();
  // A request that never settles keeps every GET pending, so no late answer changes a form while a
  // test looks at it. A test that needs answers replaces this mock with its own.
  vi.spyOn(RequestHelper, 'getJSON').mockReturnValue(new Promise(() => undefined));
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

describe('the meeting that somebody was invited to', () => {
  // This is "/conf/call/123456" as URLSearchParams encodes it, so the expected links can be
  // compared as plain text.
  const place = 'redirectTo=%2Fconf%2Fcall%2F123456';
  it.each([
    ['to sign up', <LoginForm key="1" />, `/login/sign-up?code=7&${place}`],
    ['for a new password', <LoginForm key="2" />, `/login/reset-password?code=7&${place}`],
    ['to sign in', <SignUpForm key="3" />, `/login/login?code=7&${place}`],
    ['back to the form', <ResetPasswordRequestForm key="4" />, `/login/login?code=7&${place}`],
  ])('comes along on the way %s', (_, page, target) => {
    // The address names the place before the code, but the targets expect the code first:
    // entryPath writes the two in its own fixed order, whatever the order in the address.
    open(`/login/login?${place}&code=7`, page);
    const links = screen.getAllByRole('link').map((link) => link.getAttribute('href'));
    expect(links).toContain(target);
  });

  it('opens after the mailed code, also when the page was loaded anew meanwhile', async () => {
    vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({ id: 1 });
    const signedIn = vi.fn();
    Account.on('SIGN_IN_EVENT', signedIn);
    // The form stands alone here, with no password step before it that could have left the place
    // in memory. The place has to come from the address.
    open(`/login/login?${place}`, <OtpForm />);
    await userEvent.click(screen.getAllByRole('textbox')[0]!);
    // The keys go to whatever has the focus, so the form may spread the digits over several boxes.
    // No button is pressed afterwards: the sixth digit has to be enough to send the code.
    await userEvent.keyboard('123456');
    await vi.waitFor(() =>
      expect(signedIn).toHaveBeenCalledWith(expect.objectContaining({ redirectTo: '/conf/call/123456' })),
    );
  });
});

it('asks for the mailed code wherever the password was given', async () => {
  Platform.setLocalValue(LocalKeys.LOGIN_EMAIL, 'ana@x.example');
  const page = (otpRequired: boolean) => (
    <InEnglish>
      <MemoryRouter initialEntries={['/login']}>
        <LoginRoutes otpRequired={otpRequired} />
      </MemoryRouter>
    </InEnglish>
  );
  // Both renders share one tree, so the routes stay mounted at the same address and the changed
  // property alone has to bring up the question for the code.
  const { rerender } = render(page(false));
  expect(screen.getByLabelText('Password')).toBeDefined();
  rerender(page(true));
  expect(await screen.findByText('We have sent your security code via email')).toBeDefined();
  // Local values outlive the cleanup of the rendered page, so the address is taken out again for
  // the tests that follow.
  Platform.clearLocalValue(LocalKeys.LOGIN_EMAIL);
});

it('asks for the company’s address again at “Next”, where nobody can type one', async () => {
  // The step for the address is rendered without the steps before it, so what they would have
  // handed over is dispatched first.
  Dispatcher.dispatch({
    type: 'SIGN_UP_ACCOUNT',
    company: 'Café',
    name: 'C',
    email: 'c@x.example',
    auth_token: '',
  });
  Dispatcher.dispatch({ type: 'SIGN_UP_PASSWORD', password: 'Secret-123!' });
  // Each request shifts the next answer off its list: the first proposal fails, the second gives
  // "cafe", the third "cafe-2"; the first creation is refused and the second goes through.
  const answers = { propose: ['lost', 'cafe', 'cafe-2'], create: ['refused', 'made'] };
  // One list for both kinds of request shows their order: "address" stands for a proposal that was
  // asked for, anything else is the subdomain sent with a creation.
  const asked: string[] = [];
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (path) => {
    if (path.endsWith('check_subdomain_validity')) return { subdomain_available: false } as never;
    if (!path.endsWith('generate_subdomain')) return new Promise(() => undefined);
    asked.push('address');
    const subdomain = answers.propose.shift();
    if (subdomain === 'lost') throw new Error(subdomain);
    return { subdomain } as never;
  });
  vi.spyOn(RequestHelper, 'postJSON').mockImplementation(async (_, company) => {
    asked.push((company as { subdomain: string }).subdomain);
    // Another company took the name first.
    if (answers.create.shift() === 'refused') throw new Error('refused');
    // The accepted creation stays pending, so the test ends at the request itself and nothing that
    // would follow a new company runs.
    return new Promise(() => undefined);
  });
  open(
    '/sign-up/url',
    <SiteContext value={{ has_organizations: false }}>
      <SignUpUrlStep />
    </SiteContext>,
  );
  await screen.findByRole('alert');
  await userEvent.click(screen.getByRole('checkbox'));
  await userEvent.click(screen.getByRole('button', { name: 'Next' }));
  await vi.waitFor(() => expect(screen.getByRole('alert').textContent).toMatch(/press Next again/));
  // Opening the page asked for a proposal, which was lost. "Next" asked again, got "cafe" and
  // tried to create it; the refusal led to one more proposal, "cafe-2". That one waits for another
  // press and isn't sent unasked, hence four entries and not five.
  expect(asked).toEqual(['address', 'address', 'cafe', 'address']);
  await userEvent.click(await screen.findByRole('button', { name: 'Next' }));
  await vi.waitFor(() => expect(asked.at(-1)).toBe('cafe-2'));
});
