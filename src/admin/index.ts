export { ConsoleRoot } from './ConsoleRoot';
