import { useEffect, useState } from 'react';
import { RequestHelper, settle } from '@/core/requests';
import type { ConferenceCallRecord } from '@/meeting/state';

type State = { readonly webinar?: ConferenceCallRecord; readonly hasFailed?: boolean };

/** Asks for a webinar, and with `againMs` once more after each such time for as long as that is wanted. */
export function useWebinar(
  path: string,
  params: object,
  againMs?: (webinar: ConferenceCallRecord) => number,
) {
  const [state, setState] = useState<State>({});
  const query = JSON.stringify(params);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `againMs` is written anew at each drawing
  useEffect(() => {
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const load = async () => {
      const { data } = await settle(() =>
        RequestHelper.getJSON<ConferenceCallRecord>(path, JSON.parse(query)),
      );
      if (!isWanted) return;
      // What is there stays while the service is away.
      setState((before) => (data ? { webinar: data } : before.webinar ? before : { hasFailed: true }));
      const wait = data && againMs?.(data);
      if (wait) timer = setTimeout(load, wait);
    };
    setState({});
    void load();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [path, query]);
  return state;
}
