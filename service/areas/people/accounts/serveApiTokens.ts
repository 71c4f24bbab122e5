/*
 * Lists, creates and expires the API tokens of an account, for its owner only. Each route answers
 * with the whole account document and all its tokens, expired ones included, so the client can
 * replace what it holds.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';
import { accountDocument } from './accountDocument';
import { ownerOf } from './rights';

const NewToken = z.object({ client_id: z.string().trim().min(1).max(100) });

/** Tokens with which other programs open an account. */
export function serveApiTokens(service: Service): void {
  const { http, data, sessions, newId, tokens } = service;

  // The key is not part of the stored token: it is worked out from the token's id each time, so it
  // can be shown again.
  const withTokens = (account: Account) => ({
    ...accountDocument(service, account),
    api_tokens: account.api_tokens.map((token) => ({
      ...token,
      key: tokens.mac('api token', String(token.id)),
    })),
  });
  http.get('/accounts/api_tokens', ({ session }) => withTokens(ownerOf(data, session)));
  http.post('/accounts/api_tokens', ({ body, session }) => {
    const account = ownerOf(data, session);
    account.api_tokens.push({
      id: newId(),
      client_id: NewToken.parse(body).client_id,
      created_at: new Date().toISOString(),
      expired_at: null,
      latest_session_at: null,
    });
    return withTokens(account);
  });
  http.delete<{ Params: { id: string } }>('/accounts/api_tokens/:id', ({ params, session }) => {
    const account = ownerOf(data, session);
    const token = account.api_tokens.find(({ id }) => String(id) === params.id);
    if (!token) throw new Refusal(404, 'There is no such token.');
    // Deleting a token twice keeps the first date. Sessions opened with it end at once.
    token.expired_at ??= new Date().toISOString();
    sessions.endWhere((one) => one.token?.id === token.id);
    return withTokens(account);
  });
}
