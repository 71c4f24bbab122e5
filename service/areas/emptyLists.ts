import { defineArea } from '../ground/area';
import { signedIn } from './accounts/rights';

/** What the client asks for and nobody has yet. Whoever builds the area takes its line away. */
const PATHS = ['/billing_transactions'];

export default defineArea({
  start({ http, data }) {
    for (const path of PATHS)
      http.get(path, ({ session }) => {
        signedIn(data, session);
        return [];
      });
  },
});
