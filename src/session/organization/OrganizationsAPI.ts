import { errorReporter, messageOf } from '@/core/errors';
import { Platform } from '@/core/platform';
import { isRequestError } from '@/core/requests';
import { type RecordId, ResourceApi } from '@/core/resources';
import type { WebhookEvent } from '@/session/site';
import { settle } from '../settle';
import { inPhases } from './inPhases';
import type { OrganizationRecord } from './OrganizationRecord';
import { OrganizationServerActions } from './OrganizationServerActions';
import { OrganizationsServerActions, type SubdomainValidity } from './OrganizationsServerActions';

/** The requests about companies: sign-up, the company chooser and the administration console. */
export class CompaniesApi extends ResourceApi<'ORGANIZATIONS'> {
  /** The last check of an address; answers to earlier ones come too late to count. */
  #lastCheck = 0;

  constructor() {
    super('/organization', OrganizationsServerActions);
  }

  /** With `subdomain_key` the phone app moves to the company that was found. */
  override show(id: RecordId, params?: { readonly subdomain_key?: boolean }): Promise<void> {
    return super.show(id, params, {
      onSuccess: (organization) => {
        this.ServerActions.showSuccess(organization);
        if (params?.subdomain_key && Platform.isPhoneShell())
          OrganizationServerActions.receiveOrganization(organization);
      },
      onFailure: (error) => {
        // A company that doesn't exist is an answer, no fault.
        if (!isRequestError(error, 404)) errorReporter.sendError(`${this.apiEndpoint}#show`, error);
        this.ServerActions.showError(error);
      },
    });
  }

  uploadImage(id: RecordId, kind: 'icon' | 'logo', file: File): Promise<void> {
    const form = new FormData();
    form.append(`image_${kind}_file`, file);
    return inPhases(kind === 'icon' ? 'UPLOADING_ICON_IMAGE' : 'UPLOADING_LOGO_IMAGE', () =>
      settle(this.requests.put<OrganizationRecord>(this.pathOf(id), form), {
        succeed: (organization) => this.ServerActions.updateSuccess(organization),
        fail: (error) => this.ServerActions.updateError(messageOf(error)),
      }),
    );
  }

  /** Proposes an address for a company's name. */
  async generateSubdomain(params: { readonly organization: string }): Promise<void> {
    const path = `${this.apiEndpoint}/generate_subdomain`;
    this.ServerActions.requestStarting('ORGANIZATION_API_GENERATE_SUBDOMAIN');
    await settle(this.requests.getJSON<{ subdomain: string }>(path, params), {
      succeed: ({ subdomain }) => OrganizationsServerActions.generateSubdomain(subdomain),
      fail: (error) => OrganizationsServerActions.generateSubdomainError(messageOf(error)),
    });
    this.ServerActions.requestDone('ORGANIZATION_API_GENERATE_SUBDOMAIN');
  }

  async checkSubdomainValidity({ subdomain }: { readonly subdomain: string }): Promise<void> {
    const check = ++this.#lastCheck;
    const isLatest = () => check === this.#lastCheck;
    const path = `${this.apiEndpoint}/check_subdomain_validity`;
    this.ServerActions.requestStarting('ORGANIZATION_API_SUBDOMAIN_CHECK');
    await settle(this.requests.getJSON<SubdomainValidity>(path, { subdomain }), {
      succeed: (validity) =>
        isLatest() && OrganizationsServerActions.checkSubdomainValidity({ ...validity, subdomain }),
      fail: (error) => isLatest() && OrganizationsServerActions.checkSubdomainValidityError(messageOf(error)),
    });
    this.ServerActions.requestDone('ORGANIZATION_API_SUBDOMAIN_CHECK');
  }

  loadIntegrationData(id: RecordId): Promise<void> {
    return super.show(id, undefined, { extraPath: '/integration_data' });
  }
  createWebhookEndpoint(id: RecordId, url: string): Promise<void> {
    return this.create(
      { url },
      {
        extraPath: `/${encodeURIComponent(id)}/webhook_endpoints`,
        onSuccess: (organization) => this.ServerActions.updateSuccess(organization),
      },
    );
  }
  toggleWebhookEndpoint(id: RecordId, endpoint: RecordId, enabled: boolean): Promise<void> {
    return this.update(id, { enabled }, { extraPath: `/webhook_endpoints/${encodeURIComponent(endpoint)}` });
  }
  /** The endpoint's latest events; an empty list when they can't be had. */
  async getWebhookEndpointEvents(id: RecordId, endpoint: RecordId): Promise<readonly WebhookEvent[]> {
    const path = this.pathOf(id, {
      extraPath: `/webhook_endpoints/${encodeURIComponent(endpoint)}/events`,
    });
    this.ServerActions.requestStarting('SHOW');
    const events = await this.requests.getJSON<WebhookEvent[]>(path).catch(() => []);
    this.ServerActions.requestDone('SHOW');
    return events;
  }
}

export const OrganizationsAPI = new CompaniesApi();
