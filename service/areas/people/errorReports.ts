import { z } from 'zod';
import { type Data, defineArea } from '../../ground/area';
import { beginningOf } from '../../ground/beginningOf';

declare module '../../ground/area' {
  interface Data {
    /** What went wrong in clients, the newest last. */
    errorReports: (z.infer<typeof Report> & { id: number; at: number })[];
  }
}

const MOST_REPORTS = 100;
const upTo = (length: number) => z.string().transform((value) => beginningOf(value, length));
const text = upTo(2000);
const Report = z.object({
  name: text,
  message: text.optional(),
  action: text.optional(),
  path: text.optional(),
  backtrace: z.array(upTo(300)).max(100).optional(),
});

export default defineArea({
  name: 'errorReports',
  byRecord: true,
  seed: () => [],
  // older ones had no ids
  upgrade: (old) => (old as { id?: number }[]).filter(({ id }) => id !== undefined) as Data['errorReports'],
  start({ http, data, limits, newId }) {
    // A page that failed before it had its token reports too.
    http.post('/frontend_error_catcher', { config: { csrf: false } }, (request, reply) => {
      limits.count(`error reports from ${request.ip}`, 60, 60);
      const report = Report.parse(request.body);
      data.errorReports.push({ id: newId(), ...report, at: Date.now() });
      data.errorReports.splice(0, Math.max(0, data.errorReports.length - MOST_REPORTS));
      // in quotes, so that nobody writes control signs into the terminal
      console.warn(`Client error on ${JSON.stringify([report.path, report.name])}`);
      reply.status(204).send();
    });
  },
});
