import { OnCallStatus } from '@/core/constants';
import { compareNames } from '@/core/formats/compareNames';
import { PhoneNumberDisplay } from '@/core/phone';
import { derived, type ParticipantRecord, ParticipantStore } from '@/meeting/state';

/** A person who can be put into a room. */
export interface Placeable {
  readonly id: number;
  readonly name: string;
  readonly isModerator: boolean;
  readonly picture: string | null | undefined;
  /** Sits in a breakout room now. */
  readonly isAway: boolean;
}
export type People = ReadonlyMap<number, Placeable>;

const byRank = (a: Placeable, b: Placeable) =>
  Number(b.isModerator) - Number(a.isModerator) || compareNames(a.name, b.name);

function placeable(one: ParticipantRecord): Placeable | undefined {
  const { person_id: id, on_call_status: status, twin_in_breakout: isAway = false, isModerator } = one;
  const isGone = status === OnCallStatus.LEFT_CALL && !isAway;
  if (one.recorder || !id || status === OnCallStatus.NEVER_ON_CALL || isGone) return undefined;
  const name = PhoneNumberDisplay.displayCallerIdByRole(one, true);
  return { id, name, isModerator, picture: one.picture_url, isAway };
}

const isSame = (a: Placeable | undefined, b: Placeable) =>
  a !== undefined && (Object.keys(b) as (keyof Placeable)[]).every((key) => a[key] === b[key]);

let last: People = new Map();
/**
 * Who can be put into a room, by person, moderators first. People mute themselves all the time: what hasn't changed
 * for this list stays the same object, so that nothing is drawn again.
 */
export const getPeople = derived(
  () => [ParticipantStore.getAll()],
  (all): People => {
    const found = new Map<number, Placeable>();
    for (const one of all) {
      const person = placeable(one);
      // a telephone is its owner's
      if (person && !(one.isPhone && found.has(person.id))) found.set(person.id, person);
    }
    const sorted = [...found.values()]
      .map((person) => (isSame(last.get(person.id), person) ? last.get(person.id)! : person))
      .sort(byRank);
    const before = [...last.values()];
    const isOld =
      before.length === sorted.length && sorted.every((person, place) => person === before[place]);
    if (!isOld) last = new Map(sorted.map((person) => [person.id, person]));
    return last;
  },
);

/** Still here in the main room, though another room waits for them. */
export const isExpected = (people: People, id: number): boolean => people.get(id)?.isAway === false;
