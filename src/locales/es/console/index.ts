import { joinFiles } from '../../joinFiles';

/** What only the administration console says: a file for each family of its screens. */
export default joinFiles(import.meta.glob('./*.json', { eager: true, import: 'default' }));
