/*
 * Turns the meeting's shared streams into a list of links, each labelled with where it leads.
 * Streams without a usable address are dropped, and with none left nothing is rendered.
 */
import type { StreamingTarget } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { linkAddress } from '@/core/validation';
import type { SharedStream } from '@/meeting/state';
import { Site } from '@/session/site';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';

/**
 * Targets missing here are no error: apart from `CUSTOM`, they go by the site's display name.
 */
const names: Partial<Record<StreamingTarget, 'streaming_target.YOUTUBE'>> = {
  YOUTUBE: 'streaming_target.YOUTUBE',
};

/** Links to the stream: people who find no place can at least watch. */
export function SharedStreamLinks({ sharedStreams }: { sharedStreams: readonly SharedStream[] }) {
  const say = useMessage();
  const service = useStore(Site, () => Site.get('display_name'));
  // `flatMap` filters and maps in one pass: an empty array drops the stream, an object adds one
  // link. A missing `share_url` is treated like an empty one.
  const streams = sharedStreams.flatMap(({ target, share_url }) => {
    const href = linkAddress(share_url ?? '');
    if (!href) return [];
    const name = names[target];
    // a stream of the host's own is known by its address
    const where = target === 'CUSTOM' ? new URL(href).host : name ? say(name) : (service ?? '');
    return { href, where };
  });
  // Comes after the hooks, and spares the page an empty list.
  if (streams.length === 0) return null;
  return (
    <ul className="stack stack--tight">
      {streams.map(({ href, where }) => (
        <li key={href}>
          <ExternalLink href={href} target="_blank" className="link">
            <Icon name="external-link" size="small" />
            <Text id="room_full.view_stream" values={{ target: where }} />
          </ExternalLink>
        </li>
      ))}
    </ul>
  );
}
