export { addCallCard, CallCardContainer, type CardProps, hasCallCard } from './CallCardContainer';
export { CardCheckbox } from './CardCheckbox';
export { CardWindow } from './CardWindow';
export { CopyLinkBox, CopyStreamLinkButton } from './CopyLinkBox';
export { CallCard, cards, getOpenCard } from './cards';
export { StreamingSetupLink } from './StreamingSetupLink';
