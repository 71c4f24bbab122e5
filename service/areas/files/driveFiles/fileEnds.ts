import { Extensions } from '../../../ground/Extensions';
import type { StoredFile } from './StoredFile';

/** Other areas add here what ends with a file. */
export const fileEnds = new Extensions<(file: StoredFile) => void>();

/** Listeners for what becomes of files: areas that show them add theirs here. */
export const fileNews = new Extensions<(event: 'UPDATE' | 'DELETE', files: readonly StoredFile[]) => void>();
