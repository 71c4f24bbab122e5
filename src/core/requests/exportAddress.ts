/** Where a list is asked for as a file: below its own address, unless that is the file's already. */
export const exportAddress = (path: string): string =>
  path.endsWith('_export_csv') ? path : `${path}/export_csv`;
