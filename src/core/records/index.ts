export { changesIn } from './changesIn';
export { mergeRecord } from './mergeRecord';
export {
  type Conditions,
  findRecord,
  idOf,
  isSameValue,
  listOf,
  putRecords,
  recordsOf,
  removeRecords,
  selectRecords,
} from './records';
