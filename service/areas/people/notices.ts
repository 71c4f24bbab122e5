import { z } from 'zod';
import { plainLine } from '../../../src/core/validation';
import { defineArea } from '../../ground/area';
import { resellerAdministrator } from './accounts/rights';

declare module '../../ground/area' {
  interface Data {
    /** What all customers are told now; with a domain, only on that host's pages. */
    notices: { id: number; message: string; domain?: string }[];
  }
}

const NewNotice = z.object({
  message: z.string().max(500).transform(plainLine).pipe(z.string().min(1)),
  domain: z.string().optional(),
});

export default defineArea({
  name: 'notices',
  seed: () => [],
  start({ http, data, newId, cable }) {
    const channel = cable.channel('CustomerNotificationChannel', {
      admit: (_, session) => session,
      joined: ({ push }) => {
        push(current());
        data.notices.forEach(push);
      },
    });
    /** Pages that hold others learn that those are over. */
    const current = () => ({ event: 'CURRENT', ids: data.notices.map(({ id }) => id) });

    // A request for those who run the service: no screen of the client writes notices.
    http.post('/customer_notifications', ({ body, session }) => {
      resellerAdministrator(data, session);
      const { domain, message } = NewNotice.parse(body);
      const notice = { id: newId(), message, ...(domain && { domain }) };
      data.notices.push(notice);
      channel.push(notice);
      return notice;
    });
    http.delete<{ Params: { id: string } }>('/customer_notifications/:id', ({ params, session }) => {
      resellerAdministrator(data, session);
      data.notices = data.notices.filter(({ id }) => String(id) !== params.id);
      channel.push(current());
      return {};
    });
  },
});
