/** A cell that begins like a formula would be computed by the program that opens the file. */
const disarmed = (cell: string) => (/^[=+\-@\t\r]/.test(cell) ? `'${cell}` : cell);

/** Rows as a file for spreadsheets. What visitors wrote stays text there. */
export const toCsv = (rows: readonly (readonly string[])[]) =>
  `\uFEFF${rows
    .map((row) => row.map((cell) => `"${disarmed(cell).replaceAll('"', '""')}"`).join(','))
    .join('\r\n')}\r\n`;
