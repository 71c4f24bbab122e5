import {
  startTransition,
  useCallback,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { goToRoom, InCallModalActions } from '@/meeting/state';
import { SearchInput } from '@/ui/form/SearchInput';
import { Menu, MenuItem } from '@/ui/menu';
import { useMessage } from '@/ui/text';
import type { People } from './people';
import { MAIN, movePerson, type Plan, removeRoom, renameRoom, unassigned } from './plan';
import { RoomColumn } from './RoomColumn';
import { roomPath } from './roomPath';
import { useDragging } from './useDragging';

/** Above this number of people there is a search field, and the rooms come row by row. */
const MANY = 20;
/** How many rooms are drawn at once: a whole row, so that none changes its width. */
const ROW = 8;

interface Props {
  rooms: Plan;
  people: People;
  isEditing: boolean;
  onChange: (change: (plan: Plan) => Plan) => void;
}

/**
 * How many rooms are drawn by now. Those of a large meeting come row by row, within a moment: all at once they would
 * stop the call's pictures.
 */
function useRowByRow(isLarge: boolean, count: number) {
  const [drawn, setDrawn] = useState(isLarge ? 0 : Number.POSITIVE_INFINITY);
  useEffect(() => {
    if (drawn === Number.POSITIVE_INFINITY) return undefined;
    const next = drawn + ROW < count ? drawn + ROW : Number.POSITIVE_INFINITY;
    const frame = requestAnimationFrame(() => startTransition(() => setDrawn(next)));
    return () => cancelAnimationFrame(frame);
  }, [drawn, count]);
  return drawn;
}

/** The main room and all others side by side. People move by dragging, or by a press and the choice of a room. */
export function RoomGrid({ rooms, people, isEditing, onChange }: Props) {
  const say = useMessage();
  const grid = useRef<HTMLDivElement>(null);
  const [search, setSearch] = useState('');
  const wanted = useDeferredValue(search.trim().toLowerCase());
  const drawn = useRowByRow(people.size > MANY, rooms.length + 1);
  const [pressed, setPressed] = useState<number>();
  /** The person whom the focus follows into their new room. */
  const followed = useRef<number>(undefined);

  const move = useCallback(
    (person: number, place: number) => onChange((plan) => movePerson(plan, person, place)),
    [onChange],
  );
  const actions = useMemo(
    () => ({
      press: setPressed,
      sendBack: (person: number) => {
        followed.current = person;
        move(person, MAIN);
      },
      rename: (place: number, name: string) => onChange((plan) => renameRoom(plan, place, name)),
      remove: (place: number) => onChange((plan) => removeRoom(plan, place)),
      join: (room: number) => {
        InCallModalActions.hideBreakoutAdmin();
        goToRoom(roomPath(room));
      },
    }),
    [move, onChange],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each move
  useLayoutEffect(() => {
    const person = followed.current;
    if (person === undefined) return undefined;
    followed.current = undefined;
    // the menu that closes gives the focus back first
    const frame = requestAnimationFrame(() =>
      requestAnimationFrame(() =>
        grid.current?.querySelector<HTMLElement>(`[data-person="${person}"] button`)?.focus(),
      ),
    );
    return () => cancelAnimationFrame(frame);
  }, [rooms]);

  const main = useMemo(() => unassigned(rooms, people.keys()), [rooms, people]);
  const choose = (place: number) => {
    followed.current = pressed;
    if (pressed !== undefined) move(pressed, place);
    setPressed(undefined);
  };
  const own = pressed === undefined ? MAIN : rooms.findIndex((room) => room.person_ids.includes(pressed));
  const menu = pressed !== undefined && (
    <Menu
      aria-label={say('breakout_admin_modal.move', { name: people.get(pressed)?.name ?? '' })}
      onClose={() => setPressed(undefined)}
    >
      {[MAIN, ...rooms.keys()]
        .filter((place) => place !== own)
        .map((place) => (
          <MenuItem key={place} onAction={() => choose(place)}>
            {rooms[place]?.name ?? say('breakout_admin_modal.primary')}
          </MenuItem>
        ))}
    </Menu>
  );
  const column = (place: number, ids: readonly number[]) => {
    const isHere = pressed !== undefined && own === place;
    return (
      <RoomColumn
        key={rooms[place]?.id ?? `new ${place}`}
        room={rooms[place]}
        place={place}
        ids={ids}
        people={people}
        wanted={wanted}
        isEditing={isEditing}
        actions={actions}
        pressed={isHere ? pressed : undefined}
        menu={isHere && menu}
      />
    );
  };
  return (
    <>
      {people.size > MANY && (
        <SearchInput
          className="breakouts__search"
          placeholder={say('participant_list.search.placeholder')}
          value={search}
          onChange={setSearch}
        />
      )}
      <div ref={grid} className="breakouts__grid" {...useDragging(move)}>
        {drawn > 0 && column(MAIN, main)}
        {rooms.slice(0, Math.max(0, drawn - 1)).map((room, place) => column(place, room.person_ids))}
      </div>
    </>
  );
}
