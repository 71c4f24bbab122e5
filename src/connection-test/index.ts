/** The page that the shell's route loads. */
export { ConnectionTestPage } from './page/ConnectionTestPage';
