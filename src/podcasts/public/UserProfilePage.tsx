/*
 * Shows a person's profile under three tabs, each with its own address. The profile and its hosted
 * shows come in one request, so two of the tabs have their data at once, while the followed shows
 * are fetched when that tab is rendered. The inner Routes match what follows the profile's
 * address, so the route that leads here has to end in a wildcard for the tabs to be reached.
 */
import { NavLink, Route, Routes, useParams } from 'react-router';
import { Avatar } from '@/ui/avatar';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { profilePath, publicPath } from '../addresses';
import type { Show } from '../data';
import { Tiles } from '../manager/Tiles';
import { useAsked } from '../useAsked';
import { NotThere, PublicPage, read } from './PublicPage';
import { webAddress } from './webAddress';
import '@/ui/tabs/tabs.css';

/**
 * The shape that the server is expected to send. The nullable fields are optional details, and the
 * page leaves out the email and website links when there is nothing to link to.
 */
interface Profile {
  readonly id: number;
  readonly public_username: string;
  readonly name: string;
  readonly picture_url: string | null;
  readonly public_email_address: string | null;
  readonly website: string | null;
  readonly about: string;
  readonly shows: readonly Show[];
}

/**
 * Each path is appended to the profile's address and has to agree with a Route below. The empty
 * one is the index route.
 */
const TABS = [
  ['', 'user_profiles.header.shows'],
  ['/following', 'user_profiles.header.following'],
  ['/about', 'user_profiles.header.about'],
] as const;

/** The page of a person: who they are, the shows that they host, and those that they follow. */
export function UserProfilePage() {
  const { name = '' } = useParams();
  const { phase, again } = useAsked(name, () => read<Profile>(`/user_profiles/${encodeURIComponent(name)}`));
  const profile = phase.is === 'ready' ? phase.data : undefined;
  // The whole page waits for the profile. After that, the tab of followed shows loads and fails by
  // itself under a header that stays.
  if (phase.is === 'loading') return <Loading />;
  if (!profile)
    return <NotThere phase={phase} heading="user_profile.not_found" onRetry={() => void again()} />;
  const { public_email_address: email, about, picture_url, public_username, shows } = profile;
  const website = webAddress(profile.website);
  // Built from the name in the answer rather than the one in the address, so the tabs use the
  // server's spelling.
  const base = profilePath(public_username);
  return (
    <PublicPage title={profile.name}>
      <header className="profile">
        <Avatar size="portrait" name={profile.name} src={picture_url} />
        <div>
          <h1 className="display">{profile.name}</h1>
          <p className="links">
            {email && (
              <ExternalLink href={`mailto:${email}`}>
                <Icon inline space="after" name="mail" />
                <Text id="user_profile.email" />
              </ExternalLink>
            )}
            {website && (
              <ExternalLink href={website} target="_blank">
                <Icon inline space="after" name="globe" />
                <Text id="user_profile.website" />
              </ExternalLink>
            )}
          </p>
          {about && <p className="profile__about">{about}</p>}
        </div>
      </header>
      <nav className="tabs">
        <div className="tabs__nav">
          {TABS.map(([path, label]) => (
            <NavLink key={path} end to={base + path} className="tabs__item">
              <Text id={label} />
            </NavLink>
          ))}
        </div>
      </nav>
      <Routes>
        <Route index element={<Shelf heading={<Text id="user_shows.heading" />} shows={shows} />} />
        <Route path="following" element={<Followed name={public_username} />} />
        <Route
          path="about"
          element={
            <section className="profile__tab">
              <h2 className="title">
                <Text id="about.heading" />
              </h2>
              <p className="profile__text">{about}</p>
            </section>
          }
        />
      </Routes>
    </PublicPage>
  );
}

/**
 * Serves both the hosted and the followed shows, so an empty list reads the same in either tab.
 */
const Shelf = ({ heading, shows }: { heading: React.ReactNode; shows: readonly Show[] }) => (
  <section className="profile__tab">
    <h2 className="title">{heading}</h2>
    {shows.length > 0 ? (
      <Tiles shows={shows} pathOf={publicPath} />
    ) : (
      <p className="quiet">
        <Text id="browse_page.nothing" />
      </p>
    )}
  </section>
);

/**
 * A component of its own so that its request starts when the route renders it, and not for
 * visitors who never open the tab.
 */
function Followed({ name }: { name: string }) {
  const { phase, again } = useAsked(name, () =>
    read<readonly Show[]>('/shows/following', { public_username: name }),
  );
  if (phase.is === 'loading') return <Loading />;
  if (phase.is === 'failed') return <FetchFailed onRetry={() => void again()} />;
  // Loading and failure have returned by now, which is what lets TypeScript see that the phase has
  // data.
  return <Shelf heading={<Text id="user_profiles.following.heading" />} shows={phase.data} />;
}
