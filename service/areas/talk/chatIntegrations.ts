/*
 * Looks at requests before their handlers run and answers two addresses with a plain page in the
 * reader's language. Returning nothing lets a request go on as usual, which happens for other
 * addresses, for anything but a GET that accepts HTML, for the signed out and for organizers.
 */
import { defineArea } from '../../ground/area';
import { plainPage } from '../../ground/plainPage';
import { languageOf } from '../../mails';
import { languageAsked, refusalIn } from '../../refusals';
import { findAccount } from '../people/accounts/rights';

const PRODUCTS: Readonly<Record<string, string>> = {
  '/addtoslack': 'Slack',
  '/addtoteams': 'Microsoft Teams',
};

/**
 * Where administrators begin to install the apps for outside chat products; all others get the client's page. This
 * service knows no such product, and says so.
 */
export default defineArea({
  start({ http, data }) {
    http.addHook('onRequest', async (request, reply) => {
      const { method, url, headers, session } = request;
      // The query and one closing slash are cut off first, so /addtoslack/?a=1 is looked up as
      // /addtoslack.
      const product = PRODUCTS[url.replace(/\/?(\?.*)?$/, '')];
      if (!product || method !== 'GET' || !headers.accept?.includes('text/html')) return;
      const account = findAccount(data, session.accountId);
      if (!account || account.role === 'organizer') return;
      const language = languageOf({ data }, languageAsked(data, request));
      const [title, why, back] = [
        `${product} can't be connected here`,
        `This service isn’t connected to ${product} yet.`,
        'Back to the dashboard',
      ].map((text) => refusalIn(data, language, text));
      return plainPage(
        reply,
        title!,
        `<p>${why}</p>
<p><a href="/conf">${back}</a></p>`,
        { language },
      );
    });
  },
});
