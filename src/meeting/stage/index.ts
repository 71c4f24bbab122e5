export { InCallRoom } from './InCallRoom';
