/*
 * Offers links with which the site can be shared on social networks or by mail. The fixed list
 * gives each network's page and looks, the site's info gives the query parameters. A network
 * without parameters drops out, and when none is left nothing is drawn.
 */
import { useStore } from '@/core/dispatcher';
import { QueryString, RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Site } from '@/session/site';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';
import './refer-friend.css';

interface Network {
  /**
   * Also the name of the property that is looked up in the site's info, so the two have to match
   * letter for letter.
   */
  readonly key: `refer_social_media_${'facebook' | 'twitter' | 'linkedin' | 'email'}_url_params`;
  readonly id: string;
  readonly icon: IconName;
  readonly name: MessageId;
  /**
   * The address up to the question mark, which is added together with the parameters.
   */
  readonly page: string;
}

/**
 * The links appear in this order.
 */
const networks: readonly Network[] = [
  {
    key: 'refer_social_media_facebook_url_params',
    id: 'ReferFriendFacebook',
    icon: 'facebook',
    name: 'facebook',
    page: 'https://www.facebook.com/sharer/sharer.php',
  },
  {
    key: 'refer_social_media_twitter_url_params',
    id: 'ReferFriendTwitter',
    icon: 'twitter',
    name: 'twitter',
    page: 'https://twitter.com/home',
  },
  {
    key: 'refer_social_media_linkedin_url_params',
    id: 'ReferFriendLinkedin',
    icon: 'linkedin',
    name: 'linkedin',
    page: 'https://www.linkedin.com/shareArticle',
  },
  {
    key: 'refer_social_media_email_url_params',
    id: 'ReferFriendEmail',
    icon: 'mail',
    name: 'email',
    page: 'mailto:',
  },
];

/** Lets whoever was content tell others. The site says where, and with which words. */
export function ReferFriend() {
  const say = useMessage();
  const { info, display_name } = useStore(Site, () => Site.get());
  // Filters and maps in one pass: an empty array drops the network, an object keeps it. The key
  // and the page are split off, since only the finished address is needed later. For the mail
  // entry, a subject of Hi gives 'mailto:?subject=Hi'.
  const offered = networks.flatMap(({ key, page, ...network }) => {
    const parameters = info?.[key];
    return parameters ? { ...network, address: `${page}?${QueryString.stringify(parameters)}` } : [];
  });
  // Without this the heading would stand above an empty line.
  if (offered.length === 0) return null;
  return (
    <section className="refer-friend">
      <h3 className="strong">
        <Text id="refer_friend.title" values={{ companyName: display_name ?? '' }} />
      </h3>
      <p className="line">
        {offered.map(({ id, icon, name, address }) => (
          <ExternalLink
            key={id}
            id={id}
            className="button button--tertiary button--icon"
            href={address}
            target={address.startsWith('mailto:') ? undefined : '_blank'}
            aria-label={say(name)}
            title={say(name)}
            onClick={(event) => {
              // this page is a window of its own
              if (id !== 'ReferFriendFacebook') return;
              // Keeps the link from following its own href, or the page would open twice: once
              // through the link's target and once through openWindow.
              event.preventDefault();
              RequestHelper.openWindow(address, '_blank');
            }}
          >
            <Icon name={icon} />
          </ExternalLink>
        ))}
      </p>
    </section>
  );
}
