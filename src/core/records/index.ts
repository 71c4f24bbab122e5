export { isSameData, mergeData } from './data';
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
