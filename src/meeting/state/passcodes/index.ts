export {
  subscribeToUniquePasscodeUpdates,
  UniquePasscodeStore,
  UniquePasscodesChannel,
  unsubscribeToUniquePasscodeUpdates,
} from './UniquePasscodeStore';
