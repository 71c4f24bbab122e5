import type { MessageId } from '@/locales';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import type { FilterProps } from './tableColumns';

type Props = FilterProps & {
  /** Leaves everything in the list. */
  all: MessageId;
  /** The text of each value. */
  choices: Readonly<Record<string, MessageId>>;
};

/**
 * The filter of a column that has a few values:
 *
 *   const StatusFilter = (filter: FilterProps) => <ChoiceFilter {...filter} all="drop_down.all" choices={STATUSES} />;
 */
export function ChoiceFilter({ value, onChange, label, all, choices }: Props) {
  const say = useMessage();
  return (
    <label className="table__filter">
      <select
        aria-label={label}
        value={String(value ?? '')}
        onChange={({ target }) => onChange(target.value)}
      >
        <option value="">{say(all)}</option>
        {Object.entries(choices).map(([choice, text]) => (
          <option key={choice} value={choice}>
            {say(text)}
          </option>
        ))}
      </select>
      <Icon name="chevron-down" size="small" />
    </label>
  );
}
