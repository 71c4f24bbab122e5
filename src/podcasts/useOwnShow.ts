import { useStore } from '@/core/dispatcher';
import { ShowAPI, ShowStore } from './data';
import { useAsked } from './useAsked';

/** The host's show behind a word. It stays on the screen, with what is typed there, when it gets another word. */
export function useOwnShow(slug: string) {
  const { phase, again } = useAsked(slug, () => ShowAPI.show(slug, { my_show: true }));
  const id = phase.is === 'ready' ? phase.data.id : undefined;
  const show = useStore(
    ShowStore,
    () => ShowStore.find(slug) ?? ShowStore.all().find((one) => one.id === id),
  );
  return { phase, again, show };
}
