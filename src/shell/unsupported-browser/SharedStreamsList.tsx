/*
 * Lists the addresses at which a meeting is streamed, each as a link that opens in a new tab; the
 * link goes through `linkAddress`, while the text shows the address as it came.
 */
import { linkAddress } from '@/core/validation/linkAddress';
import type { SharedStream } from '@/meeting/state/conference';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/** Where the meeting can at least be watched. */
export function SharedStreamsList({ sharedStreams }: { sharedStreams: readonly SharedStream[] }) {
  // Without streams the dividing line of text must go too, or it would lead to nothing.
  if (sharedStreams.length === 0) return null;
  return (
    <>
      <p className="quiet">
        <Text id="unsupported_browser.divider" />
      </p>
      <ul className="stack stack--tight">
        {sharedStreams.map(({ share_url: url }) => (
          <li key={url}>
            <ExternalLink href={linkAddress(url ?? '')} target="_blank">
              {url}
            </ExternalLink>
          </li>
        ))}
      </ul>
    </>
  );
}
