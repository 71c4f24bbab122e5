import { defineArea } from '../../../ground/area';
import { frameAncestors } from '../../../ground/frameAncestors';
import { pageGlobals } from '../../../ground/pageGlobals';

/** The client talks to the same sites that may show it in a frame. */
export default defineArea({
  start(service) {
    pageGlobals.of(service).add((host) => ({
      frameAncestors: [...frameAncestors.of(service)].flatMap((tell) => tell(host)).join(' '),
    }));
  },
});
