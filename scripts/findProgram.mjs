import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

export function canRun(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The program that a setting names by its path, or else the first on the PATH with one of these names. */
export function findProgram(names, setting = '') {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [setting, ...names.flatMap((name) => folders.map((folder) => join(folder, name)))].find(canRun);
}
