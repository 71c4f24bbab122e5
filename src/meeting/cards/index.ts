export { addCallCard, CallCardContainer, type CardProps, hasCallCard } from './CallCardContainer';
export { CardWindow } from './CardWindow';
export { CallCard, cards, getOpenCard } from './cards';
