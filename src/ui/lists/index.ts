export * as ListUtils from './listOperations';
export { useDeepEqualMemo } from './useDeepEqualMemo';
export { useShallowEqualSelector } from './useShallowEqualSelector';
