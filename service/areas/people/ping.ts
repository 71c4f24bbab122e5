import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';

export default defineArea({
  start({ http, sessions }) {
    // Changes nothing, and must also answer a page whose token is no longer known: 401 makes it load again.
    http.post('/accounts/ping', { config: { csrf: false } }, (request) => {
      if (!request.session.accountId || !sessions.isWhoever(request))
        throw new Refusal(401, 'The session has ended.');
      return {};
    });
  },
});
