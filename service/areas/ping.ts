import { defineArea } from '../ground/area';
import { Refusal } from '../ground/Refusal';

export default defineArea({
  start({ http }) {
    // Changes nothing, and must also answer a page whose token is no longer known: 401 makes it load again.
    http.post('/accounts/ping', { config: { csrf: false } }, ({ session }) => {
      if (!session.accountId) throw new Refusal(401, 'The session has ended.');
      return {};
    });
  },
});
