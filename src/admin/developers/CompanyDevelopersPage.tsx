/*
 * Puts together the developer tools for the company in view: API tokens, webhook endpoints and the
 * domains that may frame the client. Reseller administrators see instructions in place of the
 * token list. The requests are bound to the company's id, and both lower parts are keyed by it, so
 * they start afresh when the company changes. For the endpoints this is needed, because useLoading
 * keeps the first load function it was given.
 */
import { useMemo } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { OrganizationsActions } from '@/session/organization';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';
import { ApiTokenList } from './ApiTokenList';
import { FrameDomains } from './FrameDomains';
import { type EndpointActions, WebhookEndpointList } from './WebhookEndpointList';
import './developers.css';

/**
 * Binds one company's id into each request, so that WebhookEndpointList needn't know whose
 * endpoints it shows.
 */
const actionsOf = (company: number): EndpointActions => ({
  load: () => OrganizationsActions.loadIntegrationData(company),
  create: (url) => OrganizationsActions.createWebhookEndpoint(company, url),
  toggle: (id, enabled) => OrganizationsActions.toggleWebhookEndpoint(company, id, enabled),
  events: (id) => OrganizationsActions.getWebhookEndpointEvents(company, id),
});

/** How programs of a company's own work with the service. */
export function CompanyDevelopersPage() {
  const isReseller = useStore(Account, Account.isResellerAdmin);
  const company = useCompanyInView();
  const id = company?.id;
  // The actions stay the same object until the id changes. The test is against undefined, so an id
  // of 0 would still count as a company.
  const actions = useMemo(() => (id === undefined ? undefined : actionsOf(id)), [id]);
  // This return has to come after the hooks above, which React must meet in the same order on
  // every render.
  if (!actions || id === undefined) return null;
  return (
    <>
      <PageHead title={<Text id="developers.title" />} note={<Text id="developers.description" />} />
      {isReseller ? (
        <section className="developers__part stack">
          <h2 className="title">
            <Text id="developers.api_tokens.title" />
          </h2>
          <p className="quiet">
            <Text id="developers.api_tokens.instructions.company" />
          </p>
        </section>
      ) : (
        <ApiTokenList />
      )}
      <WebhookEndpointList key={id} endpoints={company?.webhook_endpoints} actions={actions} />
      <FrameDomains
        key={`domains ${id}`}
        address={company?.domain && `${company.subdomain}.${company.domain}`}
        domains={company?.iframe_domains}
        onSave={(changes) => OrganizationsActions.update(id, changes)}
      />
    </>
  );
}
