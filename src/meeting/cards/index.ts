export { addCallCard, CallCardContainer, type CardProps, hasCallCard } from './CallCardContainer';
export { CallCard, cards, getOpenCard } from './cards';
