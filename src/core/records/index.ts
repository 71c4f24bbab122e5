export { isSameData, mergeData } from './data';
export {
  type Conditions,
  findRecord,
  idOf,
  isSameValue,
  putRecords,
  removeRecords,
  selectRecords,
} from './records';
