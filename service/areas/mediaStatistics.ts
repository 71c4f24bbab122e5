import { defineArea } from '../ground/area';
import { Refusal } from '../ground/Refusal';

const MOST_BYTES = 8 * 1024 * 1024;

/** A deployment works out from these how good its calls are. Here they are taken, and not kept. */
export default defineArea({
  start({ http, tokens }) {
    // It comes from a worker that knows the address alone: that names the participant.
    http.post<{ Params: { token: string } }>(
      '/media_statistics/:token',
      { config: { csrf: false }, bodyLimit: MOST_BYTES },
      ({ params }, reply) => {
        if (tokens.read('media statistics', params.token) === undefined)
          throw new Refusal(403, 'Not a participant.');
        reply.status(204).send();
      },
    );
  },
});
