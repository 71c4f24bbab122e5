/*
 * Lists the applications that the site's settings hold an address for, each as a tile with a
 * picture, a text and a download link. A fixed table says which setting belongs to which
 * application. The page reads those settings from the Site store in the table's order and pairs
 * them up again by position. When none has an address, the note under the title says so and the
 * list stays empty.
 */
import { useStore } from '@/core/dispatcher';
import { AssetPath } from '@/core/platform';
import type { MessageId } from '@/locales';
import { Site, type SiteInfo } from '@/session/site';
import { buttonClasses } from '@/ui/button/Button';
import { useOrganization } from '@/ui/contexts';
import { Page, PageHead } from '@/ui/frames/Page';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';
import './downloads.css';

interface App {
  readonly id: string;
  /**
   * Names the site setting that holds the address, not the address itself.
   */
  readonly url: keyof SiteInfo;
  readonly title: MessageId;
  /**
   * Without one, as for the Outlook plug-in, the tile leaves the paragraph out.
   */
  readonly description?: MessageId;
  /**
   * The start of the image's file name, which can differ from the id: 'ios' uses 'app-store'.
   */
  readonly picture: string;
}

/**
 * The order here is the order on the page.
 */
const apps: readonly App[] = [
  {
    id: 'windows',
    url: 'windows_app_url',
    title: 'downloads.windows',
    description: 'downloads.windows.description',
    picture: 'windows',
  },
  {
    id: 'mac',
    url: 'mac_app_url',
    title: 'downloads.mac',
    description: 'downloads.mac.description',
    picture: 'mac',
  },
  {
    id: 'linux',
    url: 'linux_app_url',
    title: 'downloads.linux',
    description: 'downloads.linux.description',
    picture: 'linux',
  },
  {
    id: 'ios',
    url: 'ios_app_url',
    title: 'downloads.ios',
    description: 'downloads.ios.description',
    picture: 'app-store',
  },
  {
    id: 'android',
    url: 'android_app_url',
    title: 'downloads.android',
    description: 'downloads.android.description',
    picture: 'android',
  },
  { id: 'outlook', url: 'outlook_plugin_url', title: 'downloads.outlook_plugin', picture: 'outlook' },
];

/**
 * For 'mac' and 128 this asks for /images/zeq/icons/mac-128.png, so each picture needs a file in
 * both sizes used below.
 */
const picture = (name: string, size: number) => AssetPath.getPath(`/images/zeq/icons/${name}-${size}.png`);

/**
 * `picture` is renamed to `name` because it would otherwise hide the function of that name. The
 * image is drawn 64 pixels wide from files of 128 and 256. The title is repeated unseen inside the
 * link, as "download" alone would sound the same in every tile.
 */
function AppDownloadTile({ id, title, description, picture: name, link }: App & { link: string }) {
  return (
    <li id={id} className="downloads__app">
      <img
        src={picture(name, 128)}
        srcSet={`${picture(name, 256)} 2x`}
        alt=""
        width="64"
        height="64"
        loading="lazy"
      />
      <div>
        <h2 className="strong">
          <Text id={title} />
        </h2>
        {description && (
          <p className="small quiet">
            <Text id={description} />
          </p>
        )}
      </div>
      <ExternalLink className={buttonClasses({ look: 'tertiary' })} href={link} target="_blank">
        <Text id="downloads.download" />
        <span className="unseen">
          <Text id={title} />
        </span>
      </ExternalLink>
    </li>
  );
}

/** The brand's own applications. One without an address isn't offered. */
export function DownloadsPage() {
  const say = useMessage();
  const { name = '' } = useOrganization();
  // One entry for each application, with gaps kept as undefined. Filtering here would shift the
  // positions that the list below relies on.
  const links = useStore(Site, () => apps.map(({ url }) => Site.getInfo(url) as string | undefined));
  return (
    <Page kind="narrow" className="downloads">
      <title>{say('downloads.title')}</title>
      <PageHead
        title={<Text id="downloads.title" />}
        note={
          <Text
            id={links.some(Boolean) ? 'downloads.description' : 'downloads.none'}
            values={{ organization: name }}
          />
        }
      />
      <ul>
        {apps.map((app, place) => {
          // An empty address counts as missing, just as in the test that picks the note, so the
          // note and the list agree.
          const link = links[place];
          return link && <AppDownloadTile key={app.id} link={link} {...app} />;
        })}
      </ul>
    </Page>
  );
}
