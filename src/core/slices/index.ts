export type { MessageDescriptor, RequestKind, RequestState } from './RequestState';
export { ResourceSlice, type ResourceSliceOptions, type SliceInput } from './ResourceSlice';
export { pagingOf, type ResourceSliceState } from './ResourceSliceState';
export { SliceApi } from './SliceApi';
export type { Selector } from './SliceSelectors';
export { joinSliceStore, type SliceState, sliceStore } from './sliceStore';
export { UploadLine } from './UploadLine';
export { useShallowEqualSelector } from './useShallowEqualSelector';
export { ValidationError } from './ValidationError';
