import { Extensions } from '../../../ground/Extensions';
import type { Session } from '../../../ground/Sessions';
import type { StoredFile } from './StoredFile';

/** Other areas add here what ends with a file. */
export const fileEnds = new Extensions<(file: StoredFile) => void>();

/** Other areas refuse here that the owner of a file throws it away, or brings it back. */
export const fileLocks = new Extensions<(file: StoredFile, session: Session) => void>();

/** Listeners for what becomes of files: areas that show them add theirs here. */
export const fileNews = new Extensions<(event: 'UPDATE' | 'DELETE', files: readonly StoredFile[]) => void>();
