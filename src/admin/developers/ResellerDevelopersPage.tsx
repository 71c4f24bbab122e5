import { useStore } from '@/core/dispatcher';
import { Site, SiteActions } from '@/session/site';
import { useAccount } from '@/ui/contexts';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { ApiTokenList } from './ApiTokenList';
import { type EndpointActions, WebhookEndpointList } from './WebhookEndpointList';
import './developers.css';

const site = () => Site.get('id') ?? '';
const actions: EndpointActions = {
  load: () => SiteActions.loadIntegrationData(site()),
  create: (url) => SiteActions.createWebhookEndpoint(site(), url),
  toggle: (id, enabled) => SiteActions.toggleWebhookEndpoint(site(), id, enabled),
  events: (id) => SiteActions.getWebhookEndpointEvents(site(), id),
};

/** Whose pages may show the client in a frame. */
function FrameDomains() {
  const saving = useSaving('developers.iframe_domains.success');
  const [stored, name] = useStore(Site, () => [
    (Site.get('iframe_domains') ?? []).join('\n'),
    Site.get('display_name') ?? '',
  ]);
  const [domains, setDomains] = useEdited(stored);
  const save = () =>
    SiteActions.update({ id: site(), iframe_domains: domains.split(/[\s,]+/).filter((domain) => domain) });
  return (
    <section className="developers__part page__form">
      <SavingForm saving={saving} onSave={save}>
        <Field
          id="iframe_domains"
          label={<Text id="developers.iframe_domains.title" />}
          note={
            <Text
              id="developers.iframe_domains.description"
              values={{ site: name, example: 'https://www.example.com' }}
            />
          }
        >
          {(control) => (
            <textarea
              {...control}
              className="field__input"
              rows={3}
              value={domains}
              onChange={({ target }) => setDomains(target.value)}
              spellCheck={false}
            />
          )}
        </Field>
      </SavingForm>
      <p>
        <a href="/embedding" target="_blank" rel="noreferrer">
          <Text id="developers.iframe_domains.how" values={{ site: name }} />
        </a>
      </p>
    </section>
  );
}

/** How a brand's own programs and pages work with the service. */
export function ResellerDevelopersPage() {
  const { child_domain_admin: isInChildDomain } = useAccount();
  const endpoints = useStore(Site, () => Site.get('webhook_endpoints'));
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
      <FrameDomains />
    </>
  );
}
