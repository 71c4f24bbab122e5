import { GridList, GridListItem } from 'react-aria-components/GridList';
import { ListLayout, Virtualizer } from 'react-aria-components/Virtualizer';
import type { ParticipantRecord } from '@/meeting/state';
import { Empty } from '@/ui/empty/Empty';
import { Text } from '@/ui/text';
import { ParticipantListItem } from './ParticipantListItem';

const ROWS = { rowSize: 48 };

type Props = { id: string; label: string; people: readonly ParticipantRecord[] };

/**
 * One line for each person, of which only those in sight are drawn. By keyboard the list is one stop: up and down
 * lead from person to person, left and right through what can be done with them, letters to a name.
 */
export const PeopleList = ({ id, label, people }: Props) => (
  <Virtualizer layout={ListLayout} layoutOptions={ROWS}>
    <GridList
      id={id}
      className="people__list"
      aria-label={label}
      items={people}
      renderEmptyState={() => <Empty icon="search" title={<Text id="label.no_matches" />} />}
    >
      {(one: ParticipantRecord) => (
        <GridListItem id={one.id} className="people__item" textValue={one.name || '–'}>
          <ParticipantListItem participant={one} />
        </GridListItem>
      )}
    </GridList>
  </Virtualizer>
);
