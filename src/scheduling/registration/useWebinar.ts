import { useEffect, useState } from 'react';
import { RequestHelper, settle } from '@/core/requests';
import type { ConferenceCallRecord } from '@/meeting/state';

type State = { readonly webinar?: ConferenceCallRecord; readonly hasFailed?: boolean };

/** Asks for a webinar. */
export function useWebinar(path: string, params: object): State {
  const [state, setState] = useState<State>({});
  const query = JSON.stringify(params);
  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      const { data } = await settle(() =>
        RequestHelper.getJSON<ConferenceCallRecord>(path, JSON.parse(query)),
      );
      if (isWanted) setState(data ? { webinar: data } : { hasFailed: true });
    };
    setState({});
    void load();
    return () => {
      isWanted = false;
    };
  }, [path, query]);
  return state;
}
