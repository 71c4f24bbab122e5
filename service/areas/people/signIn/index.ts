import { z } from 'zod';
import { sanitizePin } from '../../../../src/core/validation';
import { defineArea } from '../../../ground/area';
import { isEmbedded } from '../../../ground/embedding';
import { isTimeZone } from '../../../ground/isTimeZone';
import { Refusal } from '../../../ground/Refusal';
import { isAccessCode } from '../accounts/accessCodes';
import { pushAccount } from '../accounts/accountChannel';
import { findAccount } from '../accounts/rights';
import { hostOf, splitHost } from '../site/addresses';
import { Handovers } from './Handovers';
import { serveIdentityProvider } from './identityProvider';
import { serveOutsideProviders } from './outsideProviders';
import { serveArrivals } from './serveArrivals';
import { serveLogin } from './serveLogin';
import { serveSignUp } from './serveSignUp';
import { serveSignInAs } from './signInAs';

declare module '../../../ground/Sessions' {
  interface Session {
    /** Opened through an identity provider, or with an account's API token. */
    sso?: boolean;
    /** An outside application waits for this person to sign in. */
    oauth?: boolean;
    /** Where the page that embeds the client wants people to go after a meeting. */
    afterCallUrl?: string;
    timeZone?: string;
  }
}

export default defineArea({
  start(service) {
    const { http, data, limits, newId } = service;
    const handovers = new Handovers();
    serveIdentityProvider(service);
    serveOutsideProviders(service);
    serveSignInAs(service);
    serveLogin(service);
    serveSignUp(service, handovers);
    serveArrivals(service, handovers);

    http.addHook('onRequest', async ({ query, session, method, raw }) => {
      if (method !== 'GET' || isEmbedded(raw)) return;
      const { after_call_url: url, events } = query as Record<string, unknown>;
      if (typeof url === 'string' && url.length <= 2000 && /^https?:\/\//i.test(url))
        session.afterCallUrl = url;
      // The next page that embeds the client may want people nowhere.
      else if (events === 'true') delete session.afterCallUrl;
    });

    http.get('/current_session', ({ session }) => ({
      sso: session.sso ?? false,
      oauth: session.oauth ?? false,
      after_call_url: session.afterCallUrl ?? null,
      administrator: findAccount(data, session.administrator?.accountId)?.person.name ?? null,
    }));

    http.get<{ Querystring: { timezone?: string } }>(
      '/conf/timezone',
      ({ query: { timezone = '' }, session }) => {
        if (!isTimeZone(timezone)) throw new Refusal(422, { timezone: ['There is no such time zone.'] });
        session.timeZone = timezone;
        // An administrator who looks through somebody's account sits elsewhere.
        const account = session.administrator ? undefined : findAccount(data, session.accountId);
        if (account && account.person.time_zone !== timezone) {
          account.person.time_zone = timezone;
          pushAccount(service, account);
        }
        service.save();
        return {};
      },
    );

    http.put('/login/verify_pin', ({ body, ip }) => {
      const { pin } = z.object({ pin: z.coerce.string() }).parse(body);
      limits.count(`typed access codes from ${ip}`, 30, 60);
      if (!isAccessCode(data, sanitizePin(pin)))
        throw new Refusal(404, 'There is no meeting with this access code.');
      return {};
    });

    /** A meeting by its access code, for those who don't know yet at whose address it is. */
    http.post('/calls', (request) => {
      const code = sanitizePin(z.object({ number: z.string() }).parse(request.body).number);
      limits.count(`typed access codes from ${request.ip}`, 30, 60);
      if (!isAccessCode(data, code)) throw new Refusal(404, 'There is no meeting with this access code.');
      const host = hostOf(data, splitHost(data, request.host).company, request);
      return { id: newId(), in_call_page_url: `${request.protocol}://${host}/conf/call/${code}` };
    });
  },
});
