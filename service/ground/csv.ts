/**
 * What a program that opens the file would compute. Which sign ends a cell there depends on its language: in German,
 * French and Spanish it is a semicolon, in the midst of what somebody has written.
 */
const FORMULA = /(?<=^|[;|\t\r\n])((?:"|[^\S\t\r\n])*)(?=[=+\-@])/g;
/** A telephone number, or an amount below 0. */
const NUMBER = /^[+-][\d ().]+$/;

const disarmed = (cell: string) => (NUMBER.test(cell) ? cell : cell.replace(FORMULA, "$1'"));

/** Lines of a file for spreadsheets. What people wrote stays text there. */
export const csvLines = (rows: readonly (readonly string[])[]) =>
  rows
    .map((row) => `${row.map((cell) => `"${disarmed(cell).replaceAll('"', '""')}"`).join(',')}\r\n`)
    .join('');

/** The mark by which spreadsheets know that a file isn't written in the letters of one country. */
export const CSV_START = '\uFEFF';

export const toCsv = (rows: readonly (readonly string[])[]) => CSV_START + csvLines(rows);
