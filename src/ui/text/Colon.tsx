import { useIntl } from './useIntl';

/** Between a label and its value, as the language on screen writes it: "PIN: 123", "PIN : 123" in French. */
export const Colon = () => (useIntl().locale.startsWith('fr') ? '\u00a0: ' : ': ');
