import { errorReporter } from '@/core/errors';
import { isRefusal, RequestHelper, refusalOf, settle } from '@/core/requests';
import type { SiteInfo, SiteRecord, WebhookEvent } from './SiteRecord';
import { SiteServerActions } from './SiteServerActions';

type Id = number | string;
type InfoChanges = Partial<SiteInfo> & { readonly known_billing_contacts?: readonly string[] };
/** "known_…": what stood in a list when somebody began to change it. What others do to it meanwhile stays. */
export type SiteChanges = Omit<SiteRecord, 'id'> & {
  readonly id: Id;
  readonly site_info?: InfoChanges;
  readonly known_iframe_domains?: readonly string[];
};

const pathOf = (...parts: Id[]) => ['/site_domain', ...parts.map(encodeURIComponent)].join('/');

/** Takes a whole site document in, whatever was asked for. */
const receive = (send: () => Promise<SiteRecord>) =>
  settle(send, {
    succeed: SiteServerActions.receiveSite,
    reason: 'site.errors.get',
    fail(_, error) {
      errorReporter.sendError('api/Site#get', error);
      SiteServerActions.receiveSiteError('site.errors.get');
    },
  });

/** A refusal is the answer to what somebody typed, and no fault of the client. */
const report = (action: string, error: unknown) => {
  if (!isRefusal(error)) errorReporter.sendError(action, error);
};

/** The same after a change: a failure concerns whoever asked for it, not the site that is there. */
const change = (send: () => Promise<SiteRecord>) =>
  settle(send, {
    succeed: SiteServerActions.receiveSite,
    fail: (_, error) => report('api/Site#get', error),
  });

export const SiteActions = Object.freeze({
  get: () => receive(() => RequestHelper.getJSON('/site_domain/')),

  update: ({ id, ...changes }: SiteChanges) =>
    settle(() => RequestHelper.putJSON<SiteRecord>(pathOf(id), changes), {
      starting: () => SiteServerActions.requestStarting('UPDATE_SITE'),
      succeed: SiteServerActions.updateSite,
      // What the service says about a field helps; what it says of itself doesn't.
      reason: (error) => (isRefusal(error) ? refusalOf(error) : 'site.errors.update'),
      fail(_, error) {
        report('api/Site#update', error);
        SiteServerActions.updateSiteError('site.errors.update');
      },
      done: () => SiteServerActions.requestDone('UPDATE_SITE'),
    }),
  setInfo: (id: Id, site_info: InfoChanges) => SiteActions.update({ id, site_info }),

  loadIntegrationData: (id: Id) => receive(() => RequestHelper.getJSON(pathOf(id, 'integration_data'))),
  createWebhookEndpoint: (id: Id, url: string) =>
    change(() => RequestHelper.postJSON(pathOf(id, 'webhook_endpoints'), { url })),
  toggleWebhookEndpoint: (id: Id, endpoint: Id, enabled: boolean) =>
    change(() => RequestHelper.putJSON(pathOf(id, 'webhook_endpoints', endpoint), { enabled })),
  /** The endpoint's latest events; an empty list when they can't be had. */
  getWebhookEndpointEvents: (id: Id, endpoint: Id): Promise<readonly WebhookEvent[]> =>
    RequestHelper.getJSON<WebhookEvent[]>(pathOf(id, 'webhook_endpoints', endpoint, 'events')).catch(
      () => [],
    ),
});
