/*
 * Sends the requests about companies by id and passes the answers to OrganizationsServerActions.
 * Loading, creating and updating build on ResourceApi's methods with other paths or callbacks,
 * while images, address proposals and address checks go through `settle` directly. Answers can
 * arrive in another order than their questions, so two fields remember what was asked last:
 * `#wanted` for the company on show, `#lastCheck` for the checks. A success is compared with its
 * field before it is dispatched as the company shown or the address checked.
 */
import { errorReporter, messageOf } from '@/core/errors';
import { Platform } from '@/core/platform';
import { isRequestError, settle } from '@/core/requests';
import { type RecordId, ResourceApi } from '@/core/resources';
import type { WebhookEvent } from '@/session/site';
import type { OrganizationRecord } from './OrganizationRecord';
import { OrganizationServerActions } from './OrganizationServerActions';
import { OrganizationsServerActions, type SubdomainValidity } from './OrganizationsServerActions';
import { phasesOf } from './phasesOf';

/** The requests about companies: sign-up, the company chooser and the administration console. */
class CompaniesApi extends ResourceApi<'ORGANIZATIONS'> {
  /** The company that was asked for last, none after a list: a late answer about another one would take its place. */
  #wanted: string | undefined;
  /** The last check of an address; answers to earlier ones come too late to count. */
  #lastCheck = 0;

  constructor() {
    super('/organization', OrganizationsServerActions);
  }

  override index(...asked: Parameters<ResourceApi<'ORGANIZATIONS'>['index']>) {
    // Forgetting the id before the list is asked for makes the answer to an earlier `show` miss
    // the comparison in `#showIfWanted`.
    this.#wanted = undefined;
    return super.index(...asked);
  }

  #showIfWanted(id: RecordId, organization: OrganizationRecord) {
    // Ids come as numbers or as text, so both sides are compared as text: 7 and "7" are the same
    // company.
    if (this.#wanted === String(id)) this.ServerActions.showSuccess(organization);
  }

  /** With `subdomain_key` the phone app moves to the company that was found. */
  override show(id: RecordId, params?: { readonly subdomain_key?: boolean }) {
    // Has to be set before the request goes out, since the answer is measured against it. After
    // show(1) and show(2), a late answer about 1 finds "2" here and is dropped.
    this.#wanted = String(id);
    return super.show(id, params, {
      onSuccess: (organization) => {
        this.#showIfWanted(id, organization);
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

  /**
   * Sends the picture to the company's own path as form data, with the kind in the field's name:
   * "icon" gives "image_icon_file". The answer is the changed company and is handled like that of
   * any update.
   */
  uploadImage(id: RecordId, kind: 'icon' | 'logo', file: File) {
    const form = new FormData();
    form.append(`image_${kind}_file`, file);
    return settle(() => this.requests.put<OrganizationRecord>(this.pathOf(id), form), {
      ...phasesOf(kind === 'icon' ? 'UPLOADING_ICON_IMAGE' : 'UPLOADING_LOGO_IMAGE'),
      succeed: (organization) => this.ServerActions.updateSuccess(organization),
      fail: (reason) => this.ServerActions.updateError(messageOf(reason)),
    });
  }

  /** Proposes an address for a company's name. */
  generateSubdomain(params: { readonly organization: string }) {
    const path = `${this.apiEndpoint}/generate_subdomain`;
    return settle(() => this.requests.getJSON<{ subdomain: string }>(path, params), {
      ...this.#phasesOf('ORGANIZATION_API_GENERATE_SUBDOMAIN'),
      succeed: ({ subdomain }) => OrganizationsServerActions.generateSubdomain(subdomain),
      fail: (reason) => OrganizationsServerActions.generateSubdomainError(messageOf(reason)),
    });
  }

  checkSubdomainValidity({ subdomain }: { readonly subdomain: string }) {
    // The number is drawn when the check starts and kept in the closure. If "blue" draws 1 and
    // "blue-sky" draws 2, the answer about "blue" compares 1 with 2 and is ignored, whichever
    // comes first. Errors are held to the same rule, so an old failure can't cover a newer
    // verdict.
    const check = ++this.#lastCheck;
    const isLatest = () => check === this.#lastCheck;
    const path = `${this.apiEndpoint}/check_subdomain_validity`;
    return settle(() => this.requests.getJSON<SubdomainValidity>(path, { subdomain }), {
      ...this.#phasesOf('ORGANIZATION_API_SUBDOMAIN_CHECK'),
      // `subdomain` is spread in last, so the action names the address that was asked about even
      // if the answer carries another.
      succeed: (validity) =>
        isLatest() && OrganizationsServerActions.checkSubdomainValidity({ ...validity, subdomain }),
      fail: (_, error) =>
        isLatest() && OrganizationsServerActions.checkSubdomainValidityError(messageOf(error)),
    });
  }

  /**
   * Phases for requests that are not among the types in OrganizationStore; they are announced
   * through this resource's own actions.
   */
  #phasesOf(requestType: string) {
    return {
      starting: () => this.ServerActions.requestStarting(requestType),
      done: () => this.ServerActions.requestDone(requestType),
    };
  }

  loadIntegrationData(id: RecordId) {
    // Shares `#wanted` with `show`, so whichever of the two was called last decides which answer
    // counts.
    this.#wanted = String(id);
    return super.show(id, undefined, {
      extraPath: '/integration_data',
      onSuccess: (organization) => this.#showIfWanted(id, organization),
    });
  }
  createWebhookEndpoint(id: RecordId, url: string) {
    return this.create(
      { url },
      {
        extraPath: `/${encodeURIComponent(id)}/webhook_endpoints`,
        // What comes back is the company with its endpoints, not a new company, so it has to be
        // taken as an update.
        onSuccess: (organization) => this.ServerActions.updateSuccess(organization),
      },
    );
  }
  /**
   * Goes out as an update of the company, with the endpoint named in the extra path and the new
   * state in the body.
   */
  toggleWebhookEndpoint(id: RecordId, endpoint: RecordId, enabled: boolean) {
    return this.update(id, { enabled }, { extraPath: `/webhook_endpoints/${encodeURIComponent(endpoint)}` });
  }
  /** The endpoint's latest events; an empty list when they can't be had. */
  async getWebhookEndpointEvents(id: RecordId, endpoint: RecordId): Promise<readonly WebhookEvent[]> {
    const path = this.pathOf(id, {
      extraPath: `/webhook_endpoints/${encodeURIComponent(endpoint)}/events`,
    });
    this.ServerActions.requestStarting('SHOW');
    // The `catch` stands before the `await`, so a failed request still reaches the line that ends
    // the "SHOW" phase; otherwise whoever waits for that end would go on waiting.
    const events = await this.requests.getJSON<WebhookEvent[]>(path).catch(() => []);
    this.ServerActions.requestDone('SHOW');
    return events;
  }
}

export const OrganizationsAPI = new CompaniesApi();
