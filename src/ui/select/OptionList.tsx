import type { ReactNode } from 'react';
import { ListBox, ListBoxItem } from 'react-aria-components/ListBox';
import { ListLayout, Virtualizer } from 'react-aria-components/Virtualizer';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { Text } from '../text';

/** From this number of options on, only those in sight are drawn. */
const LONG = 100;
const ROW_LAYOUT = { estimatedRowSize: 36, padding: 4 };

export interface Entry<T> {
  readonly id: number;
  readonly option: T;
  readonly words: string;
  readonly isDisabled?: boolean;
}

/** An entry that typed text makes possible beside the options. */
export interface Offer {
  readonly label: ReactNode;
  readonly words: string;
  readonly choose: () => void;
}
export type OfferFor = (typed: string) => Offer | undefined;
export const OFFER_ID = -1;

interface Props<T> {
  entries: readonly Entry<T>[];
  draw: (option: T) => ReactNode;
  /** How many options there are before any is filtered away. */
  count?: number;
}

/** The options of an open select; what is chosen carries a tick. */
export function OptionList<T>({ entries, draw, count = entries.length }: Props<T>) {
  const isLong = count >= LONG;
  const list = (
    <ListBox
      className={classes('combo__list', isLong && 'combo__list--long')}
      items={entries}
      dependencies={[draw]}
      renderEmptyState={() => (
        <p className="combo__none">
          <Text id="label.no_matches" />
        </p>
      )}
    >
      {(entry: Entry<T>) => (
        <ListBoxItem className="combo__option" textValue={entry.words} isDisabled={entry.isDisabled}>
          {({ isSelected }) => (
            <>
              <span className="combo__words">{draw(entry.option)}</span>
              {isSelected && <Icon name="check" size="small" />}
            </>
          )}
        </ListBoxItem>
      )}
    </ListBox>
  );
  if (!isLong) return list;
  return (
    <Virtualizer layout={ListLayout} layoutOptions={ROW_LAYOUT}>
      {list}
    </Virtualizer>
  );
}
