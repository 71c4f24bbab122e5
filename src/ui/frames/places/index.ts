export { latePanel } from './latePanel';
export type { Place, PlaceGroups, PlaceText } from './Place';
export { PlacesPage } from './PlacesPage';
