export { CreditCardForm } from './CreditCardForm';
export { CreditCardSummary } from './CreditCardSummary';
