import { useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { SearchInput } from '@/ui/form/SearchInput';
import { useMessage } from '@/ui/text';
import { openPast, readPastView } from './pastAddress';
import './lists.css';

/** Where people type what they look for among past meetings. The address keeps what was asked. */
export function PastSearch() {
  const say = useMessage();
  const { pathname, search: query } = useLocation();
  const { search } = readPastView(query);
  const [typed, setTyped] = useState(search);
  const [asked, setAsked] = useState(search);
  if (asked !== search) {
    setAsked(search);
    setTyped(search);
  }
  const canSearch = useStore(Features, () => Features.enabled('FEATURE_FLAG_SEARCH'));
  if (!canSearch) return null;
  return (
    <SearchInput
      className="past-search"
      placeholder={say('dashboard.navbar.search.placeholder')}
      value={typed}
      onChange={(text) => {
        setTyped(text);
        if (!text && search) openPast(pathname, {});
      }}
      onSubmit={(text) => openPast(pathname, { search: text.trim() })}
    />
  );
}
