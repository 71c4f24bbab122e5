/*
 * Puts together the same developer tools for a whole site. Endpoints and domains are read from the
 * Site store, and the requests go through SiteActions with the site's id. An administrator of a
 * child domain sees instructions in place of the token list.
 */
import { useStore } from '@/core/dispatcher';
import { Site, SiteActions } from '@/session/site';
import { useAccount } from '@/ui/contexts';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { ApiTokenList } from './ApiTokenList';
import { FrameDomains } from './FrameDomains';
import { type EndpointActions, WebhookEndpointList } from './WebhookEndpointList';
import './developers.css';

/**
 * The id is read at the time of each request. The actions below are built when the module loads,
 * and an id read then might not be there yet.
 */
const site = () => Site.get('id') ?? '';
/**
 * One constant serves every render, since there is a single site; so the endpoint list needs no
 * key here.
 */
const actions: EndpointActions = {
  load: () => SiteActions.loadIntegrationData(site()),
  create: (url) => SiteActions.createWebhookEndpoint(site(), url),
  toggle: (id, enabled) => SiteActions.toggleWebhookEndpoint(site(), id, enabled),
  events: (id) => SiteActions.getWebhookEndpointEvents(site(), id),
};

/** How a brand's own programs and pages work with the service. */
export function ResellerDevelopersPage() {
  const { child_domain_admin: isInChildDomain } = useAccount();
  const [endpoints, domains] = useStore(Site, () => [
    Site.get('webhook_endpoints'),
    Site.get('iframe_domains'),
  ]);
  return (
    <>
      <PageHead title={<Text id="developers.title" />} note={<Text id="developers.description" />} />
      {isInChildDomain ? (
        <p className="quiet">
          <Text id="developers.api_tokens.instructions.child_domain" />
        </p>
      ) : (
        <ApiTokenList />
      )}
      <WebhookEndpointList endpoints={endpoints} actions={actions} />
      <FrameDomains domains={domains} onSave={(changes) => SiteActions.update({ id: site(), ...changes })} />
    </>
  );
}
