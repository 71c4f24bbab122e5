/*
 * Draws one titled group of switches, narrowed by a text. It keeps no state: a flip goes to the
 * caller as the whole row, and the switch moves once new rows come in.
 */
import type { MessageId } from '@/locales';
import { Toggle } from '../form/Toggle';
import { Text } from '../text';

interface Row {
  /**
   * Key of the list item and its tooltip; the filter doesn't look at it.
   */
  name: string;
  text: string;
  active: boolean;
}

interface Props<R extends Row> {
  heading: MessageId;
  rows: readonly R[];
  filter: string;
  onToggle: (row: R) => void;
}

/** Options to switch, of which only those that hold the filter are shown. */
export function OptionRows<R extends Row>({ heading, rows, filter, onToggle }: Props<R>) {
  // Only the text is lowered, so the filter must come in lower case: "whiteb" finds "Whiteboard",
  // "Whiteb" finds nothing.
  const shown = rows.filter(({ text }) => text.toLowerCase().includes(filter));
  if (!shown.length) return null;
  return (
    <section>
      <h4 className="developer-options__heading">
        <Text id={heading} />
      </h4>
      <ul className="options-list">
        {shown.map((row) => (
          <li key={row.name} className="developer-options__row" title={row.name}>
            <Toggle toggleType="small left" checked={row.active} onChange={() => onToggle(row)}>
              {row.text}
            </Toggle>
          </li>
        ))}
      </ul>
    </section>
  );
}
