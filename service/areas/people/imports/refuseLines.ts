import { Refusal } from '../../../ground/Refusal';

/** What is wrong with one line of a table. */
export interface LineFault {
  readonly line: number;
  readonly name: string | undefined;
  readonly fault: string;
}

const MOST_TOLD = 5;

/** Where something is wrong in a file, line by line. */
export function tellLines(faults: readonly LineFault[]): string[] {
  const lines = faults
    .slice(0, MOST_TOLD)
    .map(({ line, name, fault }) =>
      name ? `Line ${line} (${name.slice(0, 60)}): ${fault}` : `Line ${line}: ${fault}`,
    );
  const others = faults.length - lines.length;
  return [...lines, ...(others > 0 ? [`And ${others} more.`] : [])];
}

/** Refuses a file as a whole when something is wrong with a line: people are told where, and nothing has happened. */
export function refuseLines(faults: readonly LineFault[]): void {
  if (!faults.length) return;
  throw new Refusal(422, {
    uploaded_file: [['No one has been added yet.', ...tellLines(faults)].join('\n')],
  });
}
