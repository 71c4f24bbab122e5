import { defineArea } from '../../../ground/area';
import { serveHostChanges } from './serveHostChanges';
import { serveHostImports } from './serveHostImports';
import { serveHosts } from './serveHosts';

/** The hosts of one company, as its administrators keep them. */
export default defineArea({
  tables: { hostImports: {} },
  start(service) {
    serveHosts(service);
    serveHostChanges(service);
    serveHostImports(service);
  },
});
