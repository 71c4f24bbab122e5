import type { FastifyReply, FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { knowBrowser } from './passwordTries';

/** Signs in a person who has proved who they are. What this browser still held of another sign-in is over. */
export function openAccount(
  service: Pick<Service, 'sessions' | 'tokens'>,
  request: FastifyRequest,
  reply: FastifyReply,
  account: Account,
  remember = false,
): void {
  delete request.session.codeOwed;
  delete request.session.sso;
  delete request.session.oauth;
  delete request.session.wasLed;
  service.sessions.signIn(request, reply, account.id, remember);
  knowBrowser(service, request, reply, account);
}
