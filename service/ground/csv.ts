/** A cell that begins like a formula would be computed by the program that opens the file; a number is none. */
const disarmed = (cell: string) =>
  /^[=+\-@\t\r]/.test(cell) && !/^-\d+(\.\d+)?$/.test(cell) ? `'${cell}` : cell;

/** Lines of a file for spreadsheets. What people wrote stays text there. */
export const csvLines = (rows: readonly (readonly string[])[]) =>
  rows
    .map((row) => `${row.map((cell) => `"${disarmed(cell).replaceAll('"', '""')}"`).join(',')}\r\n`)
    .join('');

/** The mark by which spreadsheets know that a file isn't written in the letters of one country. */
export const CSV_START = '\uFEFF';

export const toCsv = (rows: readonly (readonly string[])[]) => CSV_START + csvLines(rows);
