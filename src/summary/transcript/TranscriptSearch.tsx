import { debounce } from 'es-toolkit/function';
import { useEffect, useMemo, useRef, useState } from 'react';
import { Platform } from '@/core/platform';
import { SearchInput } from '@/ui/form/SearchInput';
import { useMessage } from '@/ui/text';

const PAUSE_MS = 400;

type Props = {
  query: string;
  onSearch: (query: string) => void;
  /** Enter, once it is found: on to the next place. */
  onNext: () => void;
  autoFocus: boolean;
};

/** Searches when somebody has stopped typing: until then nothing but this field is drawn. */
export function TranscriptSearch({ query, onSearch, onNext, autoFocus }: Props) {
  const say = useMessage();
  const [typed, setTyped] = useState(query);
  const [given, setGiven] = useState(query);
  const sent = useRef(query);
  if (given !== query) {
    setGiven(query);
    // what was searched comes back while somebody types on already
    if (query !== sent.current) setTyped(query);
    sent.current = query;
  }
  const search = useRef(onSearch);
  search.current = onSearch;
  const searchSoon = useMemo(
    () =>
      debounce((text: string) => {
        sent.current = text;
        search.current(text);
      }, PAUSE_MS),
    [],
  );
  useEffect(() => () => searchSoon.cancel(), [searchSoon]);
  return (
    <SearchInput
      value={typed}
      placeholder={say('call_summary.transcription.search.placeholder')}
      autoFocus={autoFocus && Platform.isAutoFocusAllowed()}
      maxLength={200}
      onChange={(text) => {
        setTyped(text);
        searchSoon(text);
        // the button that clears it, and an emptied field
        if (!text) searchSoon.flush();
      }}
      onSubmit={() => (typed === query ? onNext() : searchSoon.flush())}
    />
  );
}
