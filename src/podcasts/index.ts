export { ShowEditPage } from './manager/editPages';
export { ShowManager } from './manager/ShowManager';
export { ShowPage } from './show/ShowPage';
