/*
 * Shows one line with the card's last digits and expiry date, or a text saying that there is none,
 * read from `CreditCardStore` and rendered again through `useStore`. The optional link only calls
 * `onChange`; the parent decides what opens.
 */
import { useStore } from '@/core/dispatcher';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { CreditCardStore } from '../accounts/CreditCards';
import './cards.css';

/** The card that pays. `onChange` leads to another one; false for people who may not change it. */
export function CreditCardSummary({ onChange }: { onChange: (() => void) | false }) {
  // The first card of the store's list is the one shown. An empty list gives undefined, which
  // selects the "no card" text and turns the link from "change" into "add". Month 3 is shown as
  // "03".
  const card = useStore(CreditCardStore, () => CreditCardStore.getCreditCard()[0]);
  return (
    <p className="paid-by">
      <Icon name="credit-card" />
      {card ? (
        <>
          <b>•••• {card.last4}</b>
          <span className="quiet">
            <Text
              id="credit_card.credit_card_details.expires"
              values={{ month: String(card.exp_month).padStart(2, '0'), year: String(card.exp_year) }}
            />
          </span>
        </>
      ) : (
        <span className="quiet">
          <Text id="credit_card.credit_card_details.no_card" />
        </span>
      )}
      {onChange && (
        <Link onClick={onChange}>
          <Text
            id={card ? 'credit_card.credit_card_details.change' : 'credit_card.credit_card_details.add'}
          />
        </Link>
      )}
    </p>
  );
}
