import { Extensions } from '../../../ground/Extensions';
import type { StoredFile } from './StoredFile';

/** Other areas add here what ends with a file. */
export const fileEnds = new Extensions<(file: StoredFile) => void>();

/** Those who show files add here how they hear what becomes of them. */
export const fileNews = new Extensions<(event: 'UPDATE' | 'DELETE', files: readonly StoredFile[]) => void>();
