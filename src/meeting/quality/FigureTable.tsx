/*
 * Lays out the figures it is given as table rows, in the order of the list. A figure with one
 * value spans both columns, one with two fills them separately. Titles serve as React keys, so a
 * list must not hold the same title twice. Extra figures stay hidden until the Control key is
 * released.
 */
import { useEffect, useState } from 'react';
import { Text } from '@/ui/text';
import type { Figure } from './figures';
import './connection-quality.css';

/** The Control key asks for all there is; any other key takes it back. */
function useExtraFigures(): boolean {
  const [isAsked, setAsked] = useState(false);
  useEffect(() => {
    // Judges the last key released: after Ctrl+C with C let go first, Control comes last and the
    // extra figures show.
    const hear = ({ key }: KeyboardEvent) => setAsked(key === 'Control');
    document.addEventListener('keyup', hear);
    return () => document.removeEventListener('keyup', hear);
  }, []);
  return isAsked;
}

/** Figures in two columns: what goes out, and what comes in. */
export function FigureTable({ figures }: { figures: readonly Figure[] }) {
  const showsExtra = useExtraFigures();
  return (
    <table className="media-stats__rows">
      <thead>
        <tr>
          <td />
          <th scope="col">
            <Text id="stats.header.upload" />
          </th>
          <th scope="col">
            <Text id="stats.header.download" />
          </th>
        </tr>
      </thead>
      <tbody>
        {figures
          .filter(({ isExtra }) => showsExtra || !isExtra)
          .map(({ title, values: [first, second] }) => (
            <tr key={title}>
              <th scope="row">
                <Text id={title} />
              </th>
              {second === undefined ? (
                <td colSpan={2}>{first}</td>
              ) : (
                <>
                  <td>{first}</td>
                  <td>{second}</td>
                </>
              )}
            </tr>
          ))}
      </tbody>
    </table>
  );
}
