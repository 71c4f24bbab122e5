/*
 * Sends changes and pictures of a company, and refreshes the session's own data when that company
 * is the one the session has loaded. Both exports pass their request through shown, which returns
 * the outcome untouched.
 */
import { type Outcome, RequestHelper } from '@/core/requests';
import { AccountActions } from '@/session/account';
import {
  Organization,
  OrganizationAPI,
  type OrganizationChanges,
  type OrganizationRecord,
  OrganizationsActions,
} from '@/session/organization';

/** Whoever changes their own company sees it at once: its name, its logo, its colours, its rules. */
async function showOwn(id: number): Promise<void> {
  // For another company the session holds nothing that needs refreshing.
  if (!Organization.loaded() || Organization.get('id') !== id) return;
  RequestHelper.updateCssVars(RequestHelper.getApiUrl() ?? '');
  await Promise.all([OrganizationAPI.get(), AccountActions.get()]);
}

type Answer = Promise<Outcome<OrganizationRecord>>;

async function shown(id: number, request: Answer): Answer {
  const outcome = await request;
  // This isn't awaited, so the caller gets its outcome while the refresh is still under way.
  if (!outcome.error) void showOwn(id);
  return outcome;
}

export const changeCompany = (id: number, changes: OrganizationChanges) =>
  shown(id, OrganizationsActions.update(id, changes));

export const uploadCompanyPicture = (id: number, kind: 'logo' | 'icon', file: File) =>
  shown(
    id,
    kind === 'logo'
      ? OrganizationsActions.uploadLogoImage(id, file)
      : OrganizationsActions.uploadIconImage(id, file),
  );
