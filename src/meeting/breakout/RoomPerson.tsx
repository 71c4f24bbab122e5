/*
 * Draws one person as a list item, with what the viewer may do with them. `isMovable` decides most
 * of it: with it the item can be dragged, the name is a button that opens a menu, and outside the
 * main room there is a button to send them back. Without it the name is plain text. Presses only
 * report the id; the column decides where the menu appears and passes it in.
 */
import { memo, type ReactNode } from 'react';
import { Avatar } from '@/ui/avatar';
import { About } from '@/ui/button/About';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import type { Placeable } from './people';

interface Props {
  person: Placeable;
  isHidden: boolean;
  /** Whether they can be taken elsewhere. */
  isMovable: boolean;
  /**
   * People in the main room get no button to send them back, as they are there already.
   */
  isInMain: boolean;
  /** Whether the room is open already, and they haven't come. */
  isExpected: boolean;
  /**
   * Opens the choice of rooms for this person.
   */
  onPress: (person: number) => void;
  /**
   * Sends them to the main room at once, without a menu.
   */
  onReturn: (person: number) => void;
  /** What a press has opened. */
  menu: ReactNode;
}

/** A person in a room's column: to be dragged, or pressed and sent elsewhere. */
export const RoomPerson = memo(function RoomPerson(props: Props) {
  const say = useMessage();
  const { person, isHidden, isMovable, isInMain, isExpected, onPress, onReturn, menu } = props;
  const { id, name, isModerator, picture, isAway } = person;
  // A function, because the id for the name is known only inside `About`, and because the button
  // and the plain text share this content.
  const words = (nameId: string) => (
    <>
      <Avatar name={name} src={picture} size="small" />
      <span className="breakouts__name" id={nameId} dir="auto">
        {name}
      </span>
    </>
  );
  // After a move the grid looks up `data-person` and focuses the first button inside, so the
  // button with the name has to stay ahead of the one that sends back.
  return (
    <About>
      {(nameId) => (
        <li
          className={classes('breakouts__person', isExpected && 'breakouts__person--expected')}
          hidden={isHidden}
          draggable={isMovable}
          data-person={id}
        >
          {isMovable ? (
            <button
              type="button"
              className="breakouts__press"
              aria-haspopup="menu"
              aria-expanded={Boolean(menu)}
              onClick={() => onPress(id)}
            >
              {words(nameId)}
            </button>
          ) : (
            <span className="breakouts__press">{words(nameId)}</span>
          )}
          {isAway && (
            <span className="unseen">
              <Text id="breakout_admin_modal.participant_in_breakout" />
            </span>
          )}
          {isModerator && <Icon name="star-empty" size="small" title={say('participants.moderator')} />}
          {isMovable && !isInMain && (
            <IconButton
              className="breakouts__tool"
              icon="remove"
              size="small"
              label={say('aria-label.breakout-admin.remove-participant')}
              onClick={() => onReturn(id)}
            />
          )}
          {menu}
        </li>
      )}
    </About>
  );
});
