export { InCallModalsContainer } from './InCallModalsContainer';
