/*
 * Draws the card of those who wait, with its header, the links that let many in at once, and one
 * entry for each person shown. Both the people and the screened counts come from
 * ParticipantListStore, for this meeting or the main one. Events add a checkbox that hides whoever
 * is screened. Short queues are a plain list, longer ones a virtual one.
 */
import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaHelpers } from '@/media';
import { letAllIn } from '@/meeting/commands';
import { ConferenceCall, isScreened } from '@/meeting/state';
import { Card } from '@/ui/card/Card';
import { Checkbox } from '@/ui/form/Checkbox';
import { VirtualList } from '@/ui/list/VirtualList';
import { Text, useMessage } from '@/ui/text';
import { CommandLink } from './CommandLink';
import { ParticipantListStore } from './ParticipantListStore';
import { WaitingRoomEntry } from './WaitingRoomEntry';

/** From this number on they scroll by themselves, and only those in sight are drawn. */
const MANY = 5;

/** Plays a sound when people come to the door, unless the viewer is in a room beside the meeting. */
function useEntrySound(count: number, isBreakout: boolean): void {
  // Starts with the present count, so opening the list is silent when people are already waiting;
  // only a later rise rings.
  const before = useRef(count);
  useEffect(() => {
    if (count > before.current && !isBreakout)
      void MediaHelpers.playSound(ConferenceCall.get('entry_prompt_url'));
    // Updated in a breakout room as well, so that coming back doesn't ring for people who arrived
    // in the meantime.
    before.current = count;
  }, [count, isBreakout]);
}

type Props = {
  /** Whether to list those who wait for the main meeting, seen from one of its rooms. */
  main: boolean;
  /**
   * Turns on all that has to do with screening: the two counts in the title, the checkbox and the
   * link for those screened.
   */
  isEvent: boolean;
  /**
   * Silences the sound and takes away the links that let many in at once.
   */
  isBreakout: boolean;
};

/** Who stands at the door: seen and answered by moderators. */
export function WaitingRoom({ main, isEvent, isBreakout }: Props) {
  const say = useMessage();
  const [hidesScreened, setHidesScreened] = useState(true);
  const waiting = useStore(ParticipantListStore, () => ParticipantListStore.getWaitingRoom(main));
  // Counted by a wider filter than the list above: callers by phone who wait are in these numbers
  // but not in waiting, so the total can differ from waiting.length.
  const [screened, unscreened] = useStore(ParticipantListStore, () =>
    ParticipantListStore.getWaitingScreenedStatus(main),
  );
  // Has to run before the return below: it keeps the count while nobody waits, so that the first
  // arrival, from 0 to 1, rings.
  useEntrySound(waiting.length, isBreakout);
  if (waiting.length === 0) return null;
  // Only the rows are filtered. Of 6 waiting with 2 screened, an event shows 4, which is under
  // MANY and makes a plain list; unticking the box shows 6 and switches to the virtual one.
  const shown = isEvent && hidesScreened ? waiting.filter((one) => !isScreened(one)) : waiting;
  return (
    <Card
      waiting
      className="people__waiting"
      title={
        <span role="status">
          {isEvent ? (
            <Text
              id="participant_list.waiting_room_header.screened_unscreened"
              values={{ total: screened + unscreened, screened, unscreened }}
            />
          ) : (
            <Text id="participant_list.waiting_room_header" values={{ n: waiting.length }} />
          )}
        </span>
      }
      end={
        !isBreakout && (
          <span className="links">
            <CommandLink command={letAllIn} subject="all" />
            {isEvent && screened > 0 && <CommandLink command={letAllIn} subject="screened" />}
          </span>
        )
      }
    >
      {isEvent && (
        <Checkbox
          id="hide_screened"
          checked={hidesScreened}
          onChange={() => setHidesScreened(!hidesScreened)}
        >
          <Text id="participant_list.hide_screened" />
        </Checkbox>
      )}
      {shown.length < MANY ? (
        <ul>
          {shown.map((one) => (
            <li key={one.id}>
              <WaitingRoomEntry participant={one} />
            </li>
          ))}
        </ul>
      ) : (
        <VirtualList
          className="people__queue"
          aria-label={say('participant_list.waiting_room_header', { n: waiting.length })}
          rowCount={shown.length}
          rowRenderer={({ index }) => <WaitingRoomEntry participant={shown[index]!} />}
        />
      )}
    </Card>
  );
}
