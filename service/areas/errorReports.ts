import { z } from 'zod';
import { defineArea } from '../ground/area';

declare module '../ground/area' {
  interface Data {
    /** What went wrong in clients, newest first. */
    errorReports: (z.infer<typeof Report> & { at: number })[];
  }
}

const upTo = (length: number) => z.string().transform((value) => value.slice(0, length));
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
  seed: () => [],
  start({ http, data, limits }) {
    // A page that failed before it had its token reports too.
    http.post('/frontend_error_catcher', { config: { csrf: false } }, (request, reply) => {
      limits.count(`error reports from ${request.ip}`, 60, 60);
      const report = Report.parse(request.body);
      data.errorReports.unshift({ ...report, at: Date.now() });
      data.errorReports.length = Math.min(data.errorReports.length, 100);
      // in quotes, so that nobody writes control signs into the terminal
      console.warn(`Client error on ${JSON.stringify([report.path, report.name])}`);
      reply.status(204).send();
    });
  },
});
