import { joinFiles } from '../../joinFiles';

/** What the administration console says: a file for each family of its screens, and the words of the sign-up. */
export default joinFiles(
  import.meta.glob(['./*.json', '../app/signup.json'], { eager: true, import: 'default' }),
);
