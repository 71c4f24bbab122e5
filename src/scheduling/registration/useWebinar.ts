import { useEffect, useState } from 'react';
import { isRefusal, RequestHelper } from '@/core/requests';
import type { ConferenceCallRecord } from '@/meeting/state';

type State = {
  readonly webinar?: ConferenceCallRecord;
  /** Why there is no webinar to show: it doesn't exist, or the service didn't answer. */
  readonly failure?: 'none' | 'unknown';
};

/** Asks for a webinar. */
export function useWebinar(path: string, params: object): State {
  const [state, setState] = useState<State>({});
  const query = JSON.stringify(params);
  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      const state: State = await RequestHelper.getJSON<ConferenceCallRecord>(path, JSON.parse(query)).then(
        (webinar) => ({ webinar }),
        (error) => ({ failure: isRefusal(error) ? 'none' : 'unknown' }),
      );
      if (isWanted) setState(state);
    };
    setState({});
    void load();
    return () => {
      isWanted = false;
    };
  }, [path, query]);
  return state;
}
