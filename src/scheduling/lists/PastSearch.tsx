/*
 * Holds the text being typed apart from the search in the address, and writes the address only on
 * submit or when the field is emptied. The results follow from the address, so this field and the
 * list need no direct link.
 */
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { SearchInput } from '@/ui/form/SearchInput';
import { useMessage } from '@/ui/text';
import { SearchQueryParser } from '../past/SearchQueryParser';
import { openPast, readPastView } from './pastAddress';
import './lists.css';

/** Where people type what they look for among past meetings. The address keeps what was asked. */
export function PastSearch() {
  const say = useMessage();
  const { pathname, search: query } = useLocation();
  const { search } = readPastView(query);
  const [typed, setTyped] = useState(search);
  const [asked, setAsked] = useState(search);
  // When the address changes by other means, such as the back button, the field takes over its
  // search. Setting asked as well ends this after one further render; without it, the condition
  // would stay true and React would render without end.
  if (asked !== search) {
    setAsked(search);
    setTyped(search);
  }
  const canSearch = useStore(Features, () => Features.enabled('FEATURE_FLAG_SEARCH'));
  if (!canSearch) return null;
  // The words before the one that is being typed stay in front of each keyword.
  const before = typed.replace(/\S*$/, '');
  // A chosen option replaces the whole field, so for "budget re" each option starts with "budget "
  // and only the last word gives way.
  return (
    <>
      <datalist id="search-keywords">
        {SearchQueryParser.forConferences(say)
          .keywords()
          .map((keyword) => (
            <option key={keyword} value={before + keyword} />
          ))}
      </datalist>
      <SearchInput
        list="search-keywords"
        className="past-search"
        placeholder={say('dashboard.navbar.search.placeholder')}
        maxLength={500}
        value={typed}
        isUnasked={typed.trim() !== '' && typed.trim() !== search}
        onChange={(text) => {
          // Emptying the field ends a search at once, without a submit.
          setTyped(text);
          if (!text && search) openPast(pathname, {});
        }}
        onSubmit={(text) => openPast(pathname, { search: text.trim() })}
      />
    </>
  );
}
