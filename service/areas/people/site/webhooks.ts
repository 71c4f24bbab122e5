import type { FastifyInstance, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';

/** An address that is told what happens. Its signing token isn't kept: the service works it out each time. */
export interface Endpoint {
  id: number;
  url: string;
  enabled: boolean;
  subscriptions: string[];
  last_event_at: string | null;
}

const SUBSCRIPTIONS = ['meeting.started', 'meeting.ended', 'recording.published'];
const NewEndpoint = z.object({
  url: z.url({ protocol: /^https$/, error: 'The address must begin with https://' }).max(2000),
});
const MOST = 20;
const Switch = z.object({ enabled: z.boolean() });

export const withSigningTokens = ({ tokens }: Pick<Service, 'tokens'>, endpoints: readonly Endpoint[]) =>
  endpoints.map((endpoint) => ({
    ...endpoint,
    signing_token: tokens.mac('webhook', String(endpoint.id)),
  }));

interface Owner {
  webhook_endpoints: Endpoint[];
}
type Request = FastifyRequest<{ Params: { id: string; endpoint: string } }>;

/** The requests about the endpoints below one address; `owner` checks who asks. */
export function serveWebhooks<O extends Owner>(
  http: FastifyInstance,
  path: string,
  newId: () => number,
  owner: (request: Request) => O,
  documentOf: (owner: O, request: Request) => object,
) {
  const find = (request: Request) => {
    const endpoint = owner(request).webhook_endpoints.find(
      ({ id }) => String(id) === request.params.endpoint,
    );
    if (!endpoint) throw new Refusal(404, 'There is no such endpoint.');
    return endpoint;
  };
  http.get<{ Params: { id: string; endpoint: string } }>(`${path}/integration_data`, (request) =>
    documentOf(owner(request), request),
  );
  http.post<{ Params: { id: string; endpoint: string } }>(`${path}/webhook_endpoints`, (request) => {
    const held = owner(request);
    const { url } = NewEndpoint.parse(request.body);
    if (held.webhook_endpoints.length >= MOST)
      throw new Refusal(422, { url: [`There is room for ${MOST} addresses.`] });
    // A new endpoint waits until somebody has made it ready and switches it on.
    held.webhook_endpoints.push({
      id: newId(),
      url,
      enabled: false,
      subscriptions: SUBSCRIPTIONS,
      last_event_at: null,
    });
    return documentOf(held, request);
  });
  http.put<{ Params: { id: string; endpoint: string } }>(`${path}/webhook_endpoints/:endpoint`, (request) => {
    find(request).enabled = Switch.parse(request.body).enabled;
    return documentOf(owner(request), request);
  });
  http.get<{ Params: { id: string; endpoint: string } }>(
    `${path}/webhook_endpoints/:endpoint/events`,
    (request) => {
      find(request);
      // This service calls nobody: it has no business with addresses outside its machine.
      return [];
    },
  );
}
