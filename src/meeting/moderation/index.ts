export { ConferenceModeSelect } from './ConferenceModeSelect';
