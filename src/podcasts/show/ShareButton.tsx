/*
 * Builds a share menu for an address: links that post it on social networks, if the feature is
 * enabled, and entries that copy it. `ShowShareButton` fills it in for a show, with its public
 * page as the address and its feed as an extra entry. Paths are made into full addresses just
 * before they are posted or copied.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import type { ButtonSize } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { useCopy } from '@/ui/copy';
import type { IconName } from '@/ui/icon/Icon';
import { Menu, MenuItem } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { publicPath } from '../addresses';
import type { Show } from '../data';

/**
 * Something to copy. Without a `urlPath` of its own an entry copies the button's address, as
 * "copy" does; the feed entry brings its own.
 */
interface Entry {
  readonly id: string;
  readonly icon?: IconName;
  readonly messageId: MessageId;
  /** In place of the button's own. */
  readonly urlPath?: string;
}
type Props = { urlPath: string; size?: ButtonSize; title?: string; extras?: readonly Entry[] };

/** Each network's page that posts an address. */
const posts = {
  // The two networks name their parameters differently, hence the argument names.
  // `URLSearchParams` escapes them, so an "&" in a title doesn't cut the query short.
  facebook: (u: string, quote: string) =>
    `https://www.facebook.com/sharer/sharer.php?${new URLSearchParams({ u, quote })}`,
  twitter: (url: string, text: string) =>
    `https://twitter.com/intent/tweet?${new URLSearchParams({ url, text })}`,
};

/** Ways to pass an address on. */
export function ShareButton({ urlPath, size, title, extras = [] }: Props) {
  const say = useMessage();
  const [, copy] = useCopy();
  // Read through the store, so the network links can come and go with the flag while the copy
  // entries stay.
  const canPost = useStore(Features, () => Features.enabled('FEATURE_FLAG_SOCIAL_MEDIA_SHARING'));
  const address = RequestHelper.getFullUrl(urlPath);
  const entries: readonly Entry[] = [
    { id: 'copy', icon: 'copy', messageId: 'share_button.copy_link' },
    ...extras,
  ];
  // An empty title counts as none, and the document's title is posted instead. Copying reports
  // back whether it worked, and that picks the toast.
  return (
    <PopoverAnchor>
      <IconButton
        icon="share"
        className="share-button"
        label={say('button_bar.share_button.label')}
        {...(size && { size })}
      />
      <Menu>
        {canPost &&
          (['facebook', 'twitter'] as const).map((network) => (
            <MenuItem
              key={network}
              id={network}
              href={posts[network](address, title || document.title)}
              target="_blank"
            >
              <Text id={`share_button.${network}`} />
            </MenuItem>
          ))}
        {entries.map(({ id, icon, messageId, urlPath: own = urlPath }) => (
          <MenuItem
            key={id}
            id={id}
            {...(icon && { icon })}
            onAction={() =>
              void copy(RequestHelper.getFullUrl(own)).then((isCopied) =>
                isCopied
                  ? Toasts.success(<Text id="buttons.copied" />)
                  : Toasts.error(<Text id="errors.generic_error" />),
              )
            }
          >
            <Text id={messageId} />
          </MenuItem>
        ))}
      </Menu>
    </PopoverAnchor>
  );
}

/** Shares a show's public page, and its feed. */
export const ShowShareButton = ({ show, size }: { show: Show; size?: ButtonSize }) => (
  <ShareButton
    {...(size && { size })}
    title={show.name}
    urlPath={publicPath(show.slug)}
    extras={
      show.rss
        ? [{ id: 'rss-link', icon: 'rss', messageId: 'share_button.copy_rss_link', urlPath: `/${show.rss}` }]
        : []
    }
  />
);
