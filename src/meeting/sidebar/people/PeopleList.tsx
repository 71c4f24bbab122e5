import { useRef } from 'react';
import { GridList, GridListItem } from 'react-aria-components/GridList';
import { ListLayout, Virtualizer } from 'react-aria-components/Virtualizer';
import { useStore } from '@/core/dispatcher';
import { type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Empty } from '@/ui/empty/Empty';
import { Text } from '@/ui/text';
import { ParticipantListItem } from './ParticipantListItem';
import { ParticipantListStore } from './ParticipantListStore';

const ROWS = { rowSize: 48 };

/** What the list itself knows of somebody: it is laid out anew only when one of these comes, goes, or moves. */
interface Line {
  readonly id: number;
  readonly name: string;
}

/** Reads who is on the list after each change, and answers the same list while it would look the same. */
export function useLines(read: () => readonly ParticipantRecord[]): readonly Line[] {
  const held = useRef(new Map<number, Line>());
  return useStore(ParticipantListStore, () =>
    read().map(({ id, name }) => {
      const before = held.current.get(id);
      if (before?.name === name) return before;
      const line = { id, name };
      held.current.set(id, line);
      return line;
    }),
  );
}

type Find = (id: number) => ParticipantRecord | undefined;
const findParticipant: Find = (id) => ParticipantStore.get(id);

function Person({ id, find }: { id: number; find: Find }) {
  const participant = useStore(ParticipantStore, () => find(id));
  return participant && <ParticipantListItem participant={participant} />;
}

type Props = {
  id: string;
  label: string;
  lines: readonly Line[];
  /** Where somebody's record is, if not among the participants. */
  find?: Find;
  /** Only those are listed whose name holds what was typed. */
  isFiltered?: boolean;
};

/**
 * One line for each person, of which only those in sight are drawn. By keyboard the list is one stop: up and down
 * lead from person to person, left and right through what can be done with them, letters to a name.
 */
export function PeopleList({ id, label, lines, find = findParticipant, isFiltered = false }: Props) {
  return (
    <Virtualizer layout={ListLayout} layoutOptions={ROWS}>
      <GridList
        id={id}
        className="people__list"
        aria-label={label}
        items={lines}
        renderEmptyState={() =>
          isFiltered ? (
            <Empty icon="search" title={<Text id="label.no_matches" />} />
          ) : (
            <Empty icon="users" title={<Text id="participant_list.nobody" />} />
          )
        }
      >
        {(line: Line) => (
          <GridListItem id={line.id} className="people__item" textValue={line.name || '–'}>
            <Person id={line.id} find={find} />
          </GridListItem>
        )}
      </GridList>
    </Virtualizer>
  );
}
