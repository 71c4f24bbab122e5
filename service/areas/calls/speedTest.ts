import { randomBytes } from 'node:crypto';
import { Readable } from 'node:stream';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import { slices } from '../../ground/slices';

const MEGABYTE = 1024 * 1024;
const DOWNLOAD_MEGABYTES = 100;
const MOST_UPLOADED = 20 * MEGABYTE;

/** The other end of the connection test's speed probe. Nothing that comes or goes is kept. */
export default defineArea({
  start({ http }) {
    // Random, so that nothing on the way can pack it smaller.
    const sample = [...slices(randomBytes(MEGABYTE))];

    http.get('/download/100MB.zip', (_, reply) =>
      reply
        .headers({
          'content-type': 'application/octet-stream',
          'content-disposition': 'attachment',
          'content-length': DOWNLOAD_MEGABYTES * MEGABYTE,
          'cache-control': 'no-store',
        })
        .send(Readable.from(Array.from({ length: DOWNLOAD_MEGABYTES }, () => sample).flat())),
    );

    // In a scope of its own: here a body is only counted, whatever its type says.
    http.register(async (scope) => {
      scope.removeAllContentTypeParsers();
      scope.addContentTypeParser('*', (_, body, done) => done(null, body));
      scope.put('/upload/:time', { config: { csrf: false } }, async ({ raw }, reply) => {
        let received = 0;
        for await (const chunk of raw) {
          received += chunk.length;
          if (received > MOST_UPLOADED) throw new Refusal(413, 'That is more than a speed test sends.');
        }
        return reply.status(204).send();
      });
    });
  },
});
