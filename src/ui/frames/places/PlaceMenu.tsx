/*
 * Builds the menu's links from the groups of places, leaving out those whose conditions say no; a
 * condition that isn't given counts as yes. Groups keep their order.
 */
import type { MessageId } from '@/locales';
import { Text, useMessage } from '../../text';
import { PlaceList } from '../PlaceList';
import type { PlaceGroups, PlaceText } from './Place';
import { usePlaces, usePlaceText } from './usePlaces';

/**
 * A component of its own, since a hook can't be called inside the loop that builds the groups.
 */
const PlaceName = ({ label }: { label: PlaceText }) => <Text id={usePlaceText(label)} />;

type Props = { root: string; places: PlaceGroups; label: MessageId };

/** The list of all places that are there for this person. */
export function PlaceMenu({ root, places, label }: Props) {
  const say = useMessage();
  const listed = usePlaces(
    places,
    ({ isThere, isListed }) => (isThere?.() ?? true) && (isListed?.() ?? true),
  );
  const groups = places.map((group) =>
    group
      .filter((place) => listed.includes(place))
      .map((place) => ({ to: `${root}/${place.segment}`, name: <PlaceName label={place.label} /> })),
  );
  // A group left empty has no first place to take its key from, so it is dropped.
  return <PlaceList label={say(label)} groups={groups.filter((group) => group.length)} />;
}
