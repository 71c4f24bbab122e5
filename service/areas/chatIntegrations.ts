import { defineArea } from '../ground/area';
import { plainPage } from '../ground/plainPage';
import { findAccount } from './accounts/rights';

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
    http.addHook('onRequest', async ({ method, url, headers, session }, reply) => {
      const product = PRODUCTS[url.replace(/\/?(\?.*)?$/, '')];
      if (!product || method !== 'GET' || !headers.accept?.includes('text/html')) return;
      const account = findAccount(data, session.accountId);
      if (!account || account.role === 'organizer') return;
      return plainPage(
        reply,
        `${product} can't be connected here`,
        `<p>This service isn’t connected to ${product} yet.</p>
<p><a href="/conf">Back to the dashboard</a></p>`,
      );
    });
  },
});
