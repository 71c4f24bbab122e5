/*
 * Serves the one site record. Its read route asks for no role; changes, and everything about the
 * webhook endpoints, first go through `resellerAdministrator`. The answers with the site in them
 * come from `document`, which fits them to the reader and to the host of the request. The webhook
 * routes work on the same record and put the endpoints back into that answer.
 */
import type { FastifyRequest } from 'fastify';
import { defineArea } from '../../../ground/area';
import { frameAncestors } from '../../../ground/frameAncestors';
import { mergeLists } from '../../../ground/mergeLists';
import { Refusal } from '../../../ground/Refusal';
import { supportChat } from '../../../ground/supportChat';
import { findAccount, isResellerAdmin, resellerAdministrator } from '../accounts/rights';
import { companyAt, splitHost } from './addresses';
import { newSite, siteFacts } from './Site';
import { InfoChanges, SiteChanges } from './siteChanges';
import { serveWebhooks, withSigningTokens } from './webhooks';

export default defineArea({
  name: 'site',
  seed: () => newSite({ id: 1, domain: 'velmora.example', display_name: 'Velmora' }),

  start(service) {
    const { http, data, newId } = service;
    frameAncestors
      .of(service)
      .add((host) => [...(data.site.iframe_domains ?? []), ...(companyAt(data, host)?.iframe_domains ?? [])]);

    const chat = supportChat();
    /** The domain is the name by which this page reached the brand: companies' addresses are built on it. */
    const document = ({ host, session }: Pick<FastifyRequest, 'host' | 'session'>) => {
      // People read this answer before they sign in, so the endpoints stay out of it; the webhook
      // routes add them again, with their signing tokens.
      const { webhook_endpoints: _, ...site } = data.site;
      const { billing_contacts, ...open } = site.info;
      // A session with an API token counts as no reader, so it gets no billing contacts, whoever's
      // token it is.
      const reader = session.token ? undefined : findAccount(data, session.accountId);
      const info = {
        ...open,
        // all others read this before they sign in
        ...(reader && isResellerAdmin(reader) && { billing_contacts }),
        ...(chat && { fresh_desk_token: chat.token }),
      };
      // Asked anew for each answer. A fact replaces a field of the site that has the same name,
      // and a later fact an earlier one.
      const facts = [...siteFacts.of(service)].map((tell) => tell());
      return Object.assign({ ...site, info, domain: splitHost(data, host).base }, ...facts) as typeof site;
    };
    http.get('/site_domain', document);

    http.put<{ Params: { id: string } }>('/site_domain/:id', (request) => {
      const { body, params, session } = request;
      resellerAdministrator(data, session);
      if (params.id !== String(data.site.id)) throw new Refusal(404, 'There is no such site.');
      const { known_iframe_domains: known, ...changes } = SiteChanges.parse(body);
      // Without the list that the form began with, the new list simply replaces the stored one.
      if (changes.iframe_domains && known)
        changes.iframe_domains = mergeLists(data.site.iframe_domains ?? [], changes.iframe_domains, known);
      // The site's info is read by itself, so that the answer names the field that is wrong.
      const { known_billing_contacts, ...info } = InfoChanges.parse(Object(body).site_info ?? {});
      if (info.billing_contacts && known_billing_contacts)
        info.billing_contacts = mergeLists(
          data.site.info.billing_contacts ?? [],
          info.billing_contacts,
          known_billing_contacts,
        );
      // Both parts are parsed by now, so a refused field leaves the whole record as it was. Fields
      // that weren't sent keep their values.
      Object.assign(data.site, changes);
      Object.assign(data.site.info, info);
      return document(request);
    });

    serveWebhooks(
      http,
      '/site_domain/:id',
      newId,
      ({ params, session }) => {
        resellerAdministrator(data, session);
        if (params.id !== String(data.site.id)) throw new Refusal(404, 'There is no such site.');
        return data.site;
      },
      ({ webhook_endpoints }, request) => ({
        ...document(request),
        webhook_endpoints: withSigningTokens(service, webhook_endpoints),
      }),
    );
  },
});
