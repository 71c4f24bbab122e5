import { Extensions } from '../../ground/Extensions';
import type { StoredFile } from './StoredFile';

/** Other areas add here what ends with a file. */
export const fileEnds = new Extensions<(file: StoredFile) => void>();
