import { dispatch, Store } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';

/** What may be shown of a card. Its number is known to the card company alone. */
export interface CreditCard {
  readonly id: number;
  readonly last4: string;
  readonly exp_month: number;
  readonly exp_year: number;
}

/** A card as it is typed. It goes to the card company, whose token stands for it from then on. */
export interface TypedCard {
  readonly number: string;
  readonly expires: string;
  readonly security_code: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_CREDIT_CARD: { creditCard: readonly CreditCard[] };
  }
}

class CreditCards extends Store<{ readonly cards: readonly CreditCard[]; readonly loaded: boolean }> {
  protected override handlers = this.handle({
    RECEIVE_CREDIT_CARD: (state, { creditCard }) => {
      Object.assign(state, { cards: creditCard, loaded: true });
    },
    ACCOUNT_SIGN_OUT: (state) => {
      Object.assign(state, this.initial);
    },
  });
  isLoaded = () => this.state.loaded;
  getCreditCard = () => this.state.cards;
  hasCreditCard = () => this.state.cards.length > 0;
}
export const CreditCardStore = new CreditCards({ cards: [], loaded: false });

const receive = (creditCard: readonly CreditCard[]) => dispatch({ type: 'RECEIVE_CREDIT_CARD', creditCard });
const about = (organization_id?: number) => (organization_id === undefined ? {} : { organization_id });

/** Counts the questions: the late answer about another company's card isn't about this one. */
let asked = 0;

export const CreditCardActions = {
  /** Reads a company's cards, or without one those that the signed-in person pays with. */
  getCreditCard: (organizationId?: number) => {
    const mine = ++asked;
    return settle(() => RequestHelper.getJSON<readonly CreditCard[]>('/credit_card', about(organizationId)), {
      succeed: (cards) => mine === asked && receive(cards),
      fail: (_, error) => errorReporter.sendError('api/CreditCard#get', error),
    });
  },

  /** Pays with this card from now on. Our own service gets the token alone. */
  replace: (typed: TypedCard, address: { country: string; zip: string }, organizationId?: number) =>
    settle(
      async () => {
        const { token } = await RequestHelper.postJSON<{ token: string }>('/card_company/tokens', typed);
        return RequestHelper.putJSON<readonly CreditCard[]>('/credit_card', {
          ...about(organizationId),
          ...address,
          token,
        });
      },
      { succeed: receive },
    ),
};
