import { useEffect, useState } from 'react';
import { isRefusal, RequestHelper, settle } from '@/core/requests';
import type { ConferenceCallRecord } from '@/meeting/state';

type State = { readonly webinar?: ConferenceCallRecord; readonly hasFailed?: boolean };

/** Whoever couldn't be answered asks again after so long. */
const AWAY_MS = 10_000;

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
      const { data, error } = await settle(() =>
        RequestHelper.getJSON<ConferenceCallRecord>(path, JSON.parse(query)),
      );
      if (!isWanted) return;
      const isGone = isRefusal(error);
      // What is there stays while the service is away.
      setState((before) =>
        data ? { webinar: data } : before.webinar && !isGone ? before : { hasFailed: true },
      );
      const wait = data ? againMs?.(data) : againMs && !isGone && AWAY_MS;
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
