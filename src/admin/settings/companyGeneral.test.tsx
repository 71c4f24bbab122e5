// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeAll, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestError, RequestHelper } from '@/core/requests';
import { mergeTables } from '@/locales';
import { consoleLocale } from '@/locales/consoleLocale';
import { OrganizationsServerActions } from '@/session/organization/OrganizationsServerActions';
import { ModalHost } from '@/ui/modal';
import { InLanguage } from '@/ui/text/InEnglish';
import { CompanyGeneralPage } from './CompanyGeneralPage';

/**
 * The id has to agree with the address opened below and with the path expected of the request. It
 * differs from the account's organization_id, so this is an administrator working on a company
 * other than their own.
 */
const company = {
  id: 5,
  name: 'Harbour',
  subdomain: 'harbour',
  customer_id: 'C-7',
  package_code: '',
  otp_setting: 1 as const,
};
let messages: Record<string, string>;
let put: MockInstance;
/**
 * The lookup throws when no label matches or when several do, so it is a check in itself.
 */
const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
const type = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

// Fields and buttons are found by their wording, so the real messages are loaded, once for both
// tests.
beforeAll(async () => {
  applyDefaultFeatureFlags();
  const { common, app } = await consoleLocale.rest();
  messages = mergeTables(consoleLocale.first.common, common, app) as Record<string, string>;
});
beforeEach(() => {
  put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue(company);
  // Address and stores are filled before rendering. The reseller role leaves Customer ID open for
  // typing, and with customer_billing off that field and Package code are shown at all.
  RequestHelper.navigate('/admin/company/general?company=5');
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, admin_role: 'reseller_admin', organization_id: 3 } });
  dispatch({ type: 'RECEIVE_SITE', site: { id: 1, otp_setting: 2, customer_billing: false } });
  OrganizationsServerActions.showSuccess(company);
  render(
    <InLanguage messages={messages}>
      <MemoryRouter>
        <CompanyGeneralPage />
        <ModalHost />
      </MemoryRouter>
    </InLanguage>,
  );
});
// Without this the first test's form would stay in the document, and the label lookups of the
// second would find two fields.
afterEach(cleanup);

test('what is typed outlives news of the company, and nothing else is sent: others may have changed it', async () => {
  type('Company name', 'Harbour Clinic');
  type('Customer ID', '');
  // The news changes only package_code, which nobody has typed in. Waiting for GOLD to appear
  // makes sure the form has taken the news in before Save is pressed.
  dispatch({ type: 'ORGANIZATIONS_UPDATE_SUCCESS', result: { ...company, package_code: 'GOLD' } });
  await waitFor(() => expect(field('Package code').value).toBe('GOLD'));
  expect(field('Company name').value).toBe('Harbour Clinic');
  press('Save');
  await screen.findByText('Successfully updated your company information.');
  const [[path, sent]] = put.mock.calls as unknown as [[string, object]];
  expect(path).toBe('/organization/5');
  // package_code is missing here although it went from empty to GOLD: the form compares with the
  // newest record, not with the one it started from.
  expect(sent).toEqual({ name: 'Harbour Clinic', customer_id: '' });
});

test('a new address is asked about first, and a refused one stands at its field', async () => {
  type('URL', 'clinic');
  press('Save');
  fireEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  // The dialog has to be gone before Save is pressed a second time.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(put).not.toHaveBeenCalled();
  // The third argument names the field, which is how the message comes to stand in the note under
  // the URL.
  put.mockRejectedValue(new RequestError('This address is already in use.', 422, 'subdomain'));
  press('Save');
  fireEvent.click(await screen.findByRole('button', { name: 'Confirm' }));
  expect((await screen.findByText('This address is already in use.')).id).toBe('subdomain-note');
  expect(field('URL').value).toBe('clinic');
});
