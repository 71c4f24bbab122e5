export { ListPage } from './ListPage';
export { RecordPage } from './RecordPage';
