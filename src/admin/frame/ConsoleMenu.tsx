/*
 * Turns the groups of places into the links of the menu and marks the one the address belongs to.
 * The current place decides which parts are unfolded, and conditions drop what isn't listed. What
 * remains is put back into its groups for PlaceList, without the empty ones.
 */
import { useEffect, useRef } from 'react';
import { type To, useLocation } from 'react-router';
import { PlaceList } from '@/ui/frames/PlaceList';
import { scrollIfNeeded } from '@/ui/layout/scrolling';
import { Text } from '@/ui/text';
import { type ConsolePlace, type ConsolePlaces, isListed, labelOf, placeAt } from './ConsolePlace';
import { isMenuPage } from './isMenuPage';
import { useConditions } from './useConditions';

type Props = { label: string; places: ConsolePlaces; addressOf: (path: string) => To };

/** The places of an area. What lies below one is named while it is open, and where the menu is the page. */
export function ConsoleMenu({ label, places, addressOf }: Props) {
  const { pathname } = useLocation();
  const isPage = isMenuPage(pathname);
  // Leaves the path below the area: /admin/company/users/departments becomes /users/departments,
  // for which placeAt prefers the longest matching place.
  const current = placeAt(places, pathname.replace(/^\/(super-)?admin(\/company(?=\/|$))?/, ''));
  // Comparing parts by identity works because placeAt returns the very objects of places.
  const isOpen = ({ path, parts = [] }: ConsolePlace) =>
    isPage || current?.path === path || parts.some((part) => part === current);
  const listed = useConditions(() =>
    places
      .flat()
      .filter(isListed)
      .flatMap((place) => [place, ...(isOpen(place) ? (place.parts ?? []).filter(isListed) : [])]),
  );
  const menu = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another place is the current one
  useEffect(() => scrollIfNeeded(menu.current?.querySelector('[aria-current]')), [current]);
  // Starts from places again, since listed is flat and has lost the borders between groups.
  const groups = places.map((group) =>
    group
      .flatMap((place) => [place, ...(place.parts ?? [])])
      .filter((place) => listed.includes(place))
      .map((place) => ({
        to: addressOf(place.path),
        name: <PlaceName place={place} />,
        isCurrent: place === current,
      })),
  );
  return (
    <div ref={menu} className="side__places">
      <PlaceList label={label} groups={groups.filter((group) => group.length)} />
    </div>
  );
}

const PlaceName = ({ place }: { place: ConsolePlace }) => <Text id={useConditions(() => labelOf(place))} />;
