/*
 * Gives a service its child domains: it makes one `ChildDomain` for each configured brand, lists
 * them, and hands administrators an address at which they go on in one. Without child brands it
 * adds neither routes nor hooks. The children share the life of the parent: those already used
 * open after it listens, the others at the first visit, and all are closed with it.
 */
import { defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import { ownerOf, resellerAdministrator } from '../accounts/rights';
import { answerRows, type Columns } from '../console/lists';
import { siteFacts } from '../site/Site';
import { ChildDomain } from './ChildDomain';

const columns: Columns<ReturnType<ChildDomain['document']>> = {
  id: { whole: 'id' },
  display_name: 'display_name',
  domain: 'domain',
};

/** The brands below this one, which its administrators look after too. */
export default defineArea({
  start(service, options) {
    const { childBrands = [] } = options;
    if (!childBrands.length) return;
    const { http, data } = service;
    const children = childBrands.map((brand, place) => new ChildDomain(service, options, brand, place));
    siteFacts.of(service).add(() => ({ child_domain_count: children.length }));

    // Nothing waits for these starts, and one that fails is only logged, so the parent and the
    // other children go on.
    http.addHook('onListen', async () => {
      // Whoever was at work there when the service ended goes on.
      for (const child of children)
        if (child.isInUse)
          child.open().catch((error) => console.error(`Child domain ${child.id} can't be opened:`, error));
    });
    http.addHook('onClose', async () => {
      await Promise.all(children.map((child) => child.close()));
    });

    http.get('/child_domains', (request, reply) => {
      resellerAdministrator(data, request.session);
      const rows = children.map((child) => child.document(request.hostname));
      return answerRows(request, reply, rows, columns);
    });

    http.post<{ Params: { id: string } }>(
      '/child_domains/:id/administer',
      async ({ hostname, params, session }) => {
        // Two separate checks: the first asks for the role, the second that the account's owner is
        // the one acting.
        resellerAdministrator(data, session);
        // Not by way of somebody else's account.
        const { id } = ownerOf(data, session);
        const child = children.find((one) => String(one.id) === params.id);
        if (!child) throw new Refusal(404, 'There is no such domain.');
        return { url: await child.admit(id, hostname) };
      },
    );
  },
});
