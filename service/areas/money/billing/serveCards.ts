/*
 * Puts a card on file in two steps: its details are exchanged for a token, and the token is then
 * sent back to make that card the company's. The billing account keeps the token with the last
 * digits and the expiry, and payments are later charged to that token. Reading gives the card
 * without it.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { sessionAdministers, signedIn } from '../../people/accounts/rights';
import { administeredCompany, administration } from '../../people/console/administration';
import { billingAccountOf } from './BillingAccount';
import type { Payments } from './payments';

/** Cards. Their numbers go to the card company, played here under an address of its own, and are kept nowhere. */
export function serveCards(service: Service, payments: Payments): void {
  const { http, data, limits } = service;

  http.post('/card_company/tokens', ({ body, session }) => {
    const account = signedIn(data, session);
    // Counted before the token is made and under the account's id, so colleagues don't use up each
    // other's tries.
    limits.count(`cards of ${account.id}`, 20, 3600);
    return { token: payments.cards.tokenFor(body).token };
  });
  // The list holds one card or none, and its id is that of the billing account.
  const cardsOf = (organization_id: number) => {
    const { card, id } = billingAccountOf(service, organization_id);
    if (!card) return [];
    const { token: _, ...shown } = card;
    return [{ id, ...shown }];
  };
  http.get('/credit_card', (request) => {
    const { organization_id } = signedIn(data, request.session);
    // Hosts pay nothing by themselves.
    if (!sessionAdministers(data, request.session, organization_id)) return [];
    return cardsOf(administeredCompany(service, request).id);
  });
  http.put('/credit_card', (request) => {
    const { account, isReseller } = administration(service, request);
    const company = administeredCompany(service, request);
    if (isReseller && !data.site.allow_reseller_admin_credit_card_updates)
      throw new Refusal(403, 'Only the company itself can change its card.');
    const { token } = z.object({ token: z.string() }).parse(request.body);
    // Digits and expiry are looked up by the token, not taken from the request, so what is shown
    // belongs to the card that will be charged.
    const card = payments.cards.cardOf(token);
    if (!card || !account) throw new Refusal(422, 'The card company doesn’t know this card. Enter it again.');
    const { last4, exp_month, exp_year } = card;
    billingAccountOf(service, company.id).card = { token, last4, exp_month, exp_year };
    return cardsOf(company.id);
  });
}
