/*
 * Draws one column of the grid: a head with the room's name, the people inside, and a button to
 * join when the room is open. The column keeps no state of its own. The ids it gets are looked up
 * in `people`, and what the user does goes out through `actions`, after which new props bring the
 * result. An open menu also comes from outside and is passed on to the one person it belongs to.
 */
import { memo, type ReactNode } from 'react';
import { About } from '@/ui/button/About';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import type { BreakoutRoom } from './BreakoutRoom';
import { isExpected, type People } from './people';
import { MAIN } from './plan';
import { RoomPerson } from './RoomPerson';

/** What can be done with the rooms. */
interface RoomActions {
  /**
   * Takes the person's id. The grid remembers it and hands it back as `pressed`, together with the
   * menu.
   */
  press(person: number): void;
  /**
   * Moves the person to the main room.
   */
  sendBack(person: number): void;
  /**
   * Rooms are renamed and removed by their index in the plan, since a planned room has no id yet.
   */
  rename(place: number, name: string): void;
  remove(place: number): void;
  /**
   * Unlike the two above, this takes the id of the room's conference, which an open room has.
   */
  join(room: number): void;
}

interface Props {
  /** Nothing for the main room. */
  room: BreakoutRoom | undefined;
  /**
   * The room's index among the rooms, or `MAIN`.
   */
  place: number;
  /**
   * For the main room these are the people whom no other room holds.
   */
  ids: readonly number[];
  people: People;
  /** Only those whose name holds it are shown. */
  wanted: string;
  /**
   * This alone doesn't make a name editable or a room removable: the room must be new as well. In
   * an open room it still lets people be moved, except the locked ones.
   */
  isEditing: boolean;
  /**
   * Must stay the same object between renders, or `memo` draws every column again.
   */
  actions: RoomActions;
  /** The person who was pressed here, and the menu that this has opened. */
  pressed: number | undefined;
  /**
   * False or empty unless the pressed person is in this column, so that a press leaves the other
   * columns as they are.
   */
  menu: ReactNode;
}

/** A room and who is in it. While rooms are planned people are dropped here, and its name is written where it stands. */
export const RoomColumn = memo(function RoomColumn(props: Props) {
  const say = useMessage();
  const { room, place, ids, people, wanted, isEditing, actions, pressed, menu } = props;
  // False for the main room, which has no `room` and so gets neither the name field nor the bin.
  const isNew = room?.new === true;
  const name = room ? room.name : say('breakout_admin_modal.primary');
  // An id that `people` doesn't know is dropped. With ids 12 and 13 and only 12 known, one person
  // is drawn and the head counts 1. People hidden by the search still count.
  const inside = ids.flatMap((id) => people.get(id) ?? []);
  return (
    <About>
      {(nameId) => (
        <section
          className={classes('breakouts__room', room?.help_requested && 'breakouts__room--help')}
          aria-label={name}
          data-room={place}
        >
          <span id={nameId} hidden>
            {name}
          </span>
          <header className="breakouts__head fs-exclude">
            {isEditing && isNew ? (
              <input
                className="breakouts__title"
                aria-label={say('breakout_admin_modal.room_name')}
                value={name}
                maxLength={100}
                onChange={({ target }) => actions.rename(place, target.value)}
              />
            ) : (
              <h3 className="breakouts__title" dir="auto">
                {name}
                {room?.closing && (
                  <small>
                    <Text id="breakout_admin_modal.room_closing" />
                  </small>
                )}
              </h3>
            )}
            {isEditing && isNew && (
              <IconButton
                className="breakouts__tool"
                icon="trash"
                size="small"
                label={say('aria-label.breakout-admin.remove-breakout')}
                onClick={() => actions.remove(place)}
              />
            )}
            {room?.help_requested ? (
              <span className="breakouts__help">
                <Icon name="hand" size="small" title={say('breakout_admin_modal.asks_for_help')} />
              </span>
            ) : (
              <span className="small quiet">{inside.length}</span>
            )}
          </header>
          <ul className="breakouts__people fs-exclude">
            {inside.map((person) => (
              <RoomPerson
                key={person.id}
                person={person}
                // hidden they cost less than taken out and put in again with every key
                isHidden={wanted !== '' && !person.name.toLowerCase().includes(wanted)}
                isMovable={isEditing && !room?.locked_person_ids?.includes(person.id)}
                isInMain={place === MAIN}
                isExpected={!isNew && place !== MAIN && isExpected(people, person.id)}
                onPress={actions.press}
                onReturn={actions.sendBack}
                menu={person.id === pressed && menu}
              />
            ))}
          </ul>
          {room?.id !== undefined && !isNew && (
            <Button
              look={room.help_requested ? 'primary' : 'tertiary'}
              block
              onClick={() => actions.join(room.id!)}
            >
              <Text id="breakout_admin_modal.join" />
            </Button>
          )}
        </section>
      )}
    </About>
  );
});
