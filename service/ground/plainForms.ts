import type { FastifyInstance, FastifyRequest } from 'fastify';
import { parse } from 'qs';
import { Refusal } from './Refusal';
import type { Service } from './service';

type Holder = Pick<Service, 'tokens'>;

/** Routes that take what plain forms send, those of `plainPage`. */
export const takePlainForms = (http: FastifyInstance, addRoutes: (scope: FastifyInstance) => void) =>
  http.register(async (scope) => {
    scope.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_, body, done) =>
      done(null, parse(String(body))),
    );
    addRoutes(scope);
  });

/**
 * What a plain form brings back in its field "state". Such a form can't send the page's token: that this was signed for
 * the same session stands in its place, and the route says `csrf: false`.
 */
export const signState = (
  { tokens }: Holder,
  { session }: FastifyRequest,
  purpose: string,
  content: object,
  seconds: number,
) => tokens.sign(purpose, { content, key: session.key }, seconds);

export function readState<Content>({ tokens }: Holder, { session, body }: FastifyRequest, purpose: string) {
  const state = tokens.read<{ content: Content; key: string }>(purpose, Object(body).state);
  if (state?.key !== session.key)
    throw new Refusal(403, 'This page is out of date. Go back and load it again.');
  return state.content;
}
