import { Marked } from '@/ui/text';
import { extractMarkedTerms, stripMarkTags } from '../past/markTags';

/** A text as a search of the service gives it: the words that it has found are marked, wherever they stand. */
export const FoundWords = ({ text }: { text: string }) => (
  <Marked text={stripMarkTags(text)} found={extractMarkedTerms(text)} />
);
