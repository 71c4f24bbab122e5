import { ExternalLink } from '@/ui/link/ExternalLink';
import './agenda-text.css';

/** Ends before the punctuation that belongs to the sentence. */
const ADDRESS = /(https?:\/\/[^\s<>"]*[^\s<>".,;:!?)\]}'])/i;

/** What somebody wrote about their meeting: words as they stand, in which only web addresses lead anywhere. */
export function AgendaText({ agenda }: { agenda: string }) {
  return (
    <p className="agenda-text fs-exclude">
      {agenda.split(ADDRESS).map((part, place) =>
        // Every other part is an address.
        place % 2 ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text don't move
          <ExternalLink key={place} href={part} target="_blank">
            {part}
          </ExternalLink>
        ) : (
          part
        ),
      )}
    </p>
  );
}
