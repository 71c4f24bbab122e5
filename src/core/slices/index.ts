export type { MessageDescriptor, RequestKind, RequestState, RequestStatus } from './RequestState';
export { ResourceSlice, type ResourceSliceOptions, type SliceAction, type SliceInput } from './ResourceSlice';
export { pagingOf, type ResourceSliceState } from './ResourceSliceState';
export { type RecordsArgument, SliceApi } from './SliceApi';
export type { Selector } from './SliceSelectors';
export {
  joinSliceStore,
  type SliceDispatch,
  type SliceState,
  type SliceStates,
  sliceStore,
} from './sliceStore';
export { UploadLine } from './UploadLine';
export { useShallowEqualSelector } from './useShallowEqualSelector';
export { ValidationError } from './ValidationError';
