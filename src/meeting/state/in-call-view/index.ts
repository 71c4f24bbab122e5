export { InCallViewActions } from './InCallViewActions';
export { InCallViewStore } from './InCallViewStore';
