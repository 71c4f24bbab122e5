import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import type { Place, PlaceGroups, PlaceText } from './Place';

/** The places that pass a test which asks for features and the account. */
export function usePlaces(groups: PlaceGroups, test: (place: Place) => boolean): readonly Place[] {
  const find = () => groups.flat().filter(test);
  useStore(Features, find);
  return useStore(Account, find);
}

export const usePlaceText = (text: PlaceText): MessageId =>
  useStore(Features, () => (typeof text === 'function' ? text() : text));
