export { UI_MAP_IDS, type UiMapId } from './UI_MAP_IDS';
export { UiMapElement } from './UiMapElement';
