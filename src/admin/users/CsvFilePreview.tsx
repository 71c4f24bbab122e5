import Papa from 'papaparse';
import { Fragment, type ReactNode, useEffect, useState } from 'react';
import { decodeText } from '@/core/formats/decodeText';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import './csv-file-preview.css';

type Props = {
  file: File;
  /** How many lines are shown below the first one. */
  lines?: number;
  /** What is wrong with a line, if anything. */
  faultOf?: (titles: readonly string[], cells: readonly string[]) => ReactNode;
};

/** How much of a file is read for the preview, whatever its size. */
const FIRST_BYTES = 256 * 1024;

async function firstLines(file: File, count: number): Promise<string[][]> {
  const bytes = new Uint8Array(await file.slice(0, FIRST_BYTES).arrayBuffer());
  const text = decodeText(bytes, { isPart: file.size > FIRST_BYTES });
  return Papa.parse<string[]>(text, { preview: count, skipEmptyLines: 'greedy' }).data;
}

/** The beginning of a chosen file, so that people see whether it is the right one. */
export function CsvFilePreview({ file, lines = 5, faultOf }: Props) {
  const [shown, setShown] = useState<{ file: File; rows: string[][] }>();
  useEffect(() => {
    let isWanted = true;
    // A file that was moved away meanwhile has no first lines; sending it says so.
    const read = firstLines(file, lines + 1).catch(() => []);
    void read.then((rows) => isWanted && setShown({ file, rows }));
    return () => {
      isWanted = false;
    };
  }, [file, lines]);
  if (shown?.file !== file) return null;
  const [titles = [], ...rows] = shown.rows;
  const faults = rows.map((cells) => faultOf?.(titles, cells));
  return (
    <div className="csv-preview fs-exclude">
      <table>
        <caption>
          <b className="strong">{file.name}</b>{' '}
          {rows.length === lines && (
            <span className="quiet">
              <Text id="csv_preview.first_lines" values={{ count: lines }} />
            </span>
          )}
        </caption>
        <thead>
          <tr>
            {titles.map((title, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the columns of a file keep their places
              <th key={index} scope="col">
                {title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((cells, row) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: as its lines do
            <Fragment key={row}>
              <tr>
                {titles.map((_, index) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: see above
                  <td key={index}>{cells[index]}</td>
                ))}
              </tr>
              {faults[row] && (
                <tr className="csv-preview__fault">
                  <td colSpan={titles.length}>
                    <span>
                      <Icon name="circle-alert" size="small" /> {faults[row]}
                    </span>
                  </td>
                </tr>
              )}
            </Fragment>
          ))}
        </tbody>
      </table>
    </div>
  );
}
