/*
 * Offers the choice between grid and list without keeping it: the parent holds the style, passes
 * it in as `option` and has to store what onOptionChange reports, or the switch stays put.
 */
import { Segments } from '@/ui/form/Segments';
import { useMessage } from '@/ui/text';

export type ListStyle = 'grid' | 'list';

/** Covers side by side, or lines below each other. */
export function ListStyleSwitch({
  option,
  onOptionChange,
}: {
  option: ListStyle;
  onOptionChange: (style: ListStyle) => void;
}) {
  const say = useMessage();
  return (
    <Segments
      label={say('list_style.label')}
      value={option}
      onChange={onOptionChange}
      options={[
        { value: 'grid', label: say('list_style.grid') },
        { value: 'list', label: say('list_style.list') },
      ]}
    />
  );
}
