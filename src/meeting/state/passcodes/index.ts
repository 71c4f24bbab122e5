export {
  subscribeToUniquePasscodeUpdates,
  type UniquePasscode,
  UniquePasscodeStore,
  UniquePasscodesChannel,
  unsubscribeToUniquePasscodeUpdates,
} from './UniquePasscodeStore';
