// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { Emitter } from '@/core/dispatcher';
import texts from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { DataFetcher } from './DataFetcher';

interface Events {
  INDEX: [];
  DONE: [];
  ERROR: [];
}
const [people, companies] = [new Emitter<Events>(), new Emitter<Events>()];
const wrapper = ({ children }: { children: ReactNode }) => (
  <InLanguage messages={texts}>{children}</InLanguage>
);
/**
 * The listeners set React state; `act` lets the new drawing finish before the next expectation
 * reads the page.
 */
const tell = (store: Emitter<Events>, event: keyof Events) => act(() => store.emit(event));

// Unmounting also ends the listeners on the two emitters, which both tests share.
afterEach(cleanup);

describe('DataFetcher', () => {
  const fetchAction = vi.fn();
  // Each call makes new functions and a new array, so only `companyId` can make one request differ
  // from another.
  const fetcher = (companyId: number) => (
    <DataFetcher
      params={{ companyId }}
      fetchAction={(params) => fetchAction(params.companyId)}
      waitForEvents={[
        { store: people, event: 'INDEX' },
        { store: companies, event: 'DONE' },
      ]}
      getData={() => 'Ada'}
      LoadingView={() => 'wait'}
    >
      {(name) => `Hello ${name}`}
    </DataFetcher>
  );
  const shown = () => document.body.textContent;

  it('waits for every store, keeps its data, and fetches again only when asked for something else', () => {
    const { rerender } = render(fetcher(1), { wrapper });
    tell(companies, 'DONE');
    expect(shown()).toBe('wait');
    // This empties the set of missing stores; the ERROR after it is therefore ignored, and the
    // data stays.
    tell(people, 'INDEX');
    tell(people, 'ERROR');
    rerender(fetcher(1));
    expect([shown(), fetchAction.mock.calls]).toEqual(['Hello Ada', [[1]]]);
    rerender(fetcher(2));
    expect([shown(), fetchAction.mock.lastCall]).toEqual(['wait', [2]]);
  });

  it('says that it failed, and tries again on request', () => {
    // The mock is shared too: without this the calls of the first test would be counted below.
    fetchAction.mockClear();
    render(fetcher(1), { wrapper });
    // One failing store is enough, though `people` has told nothing yet.
    tell(companies, 'ERROR');
    expect(shown()).toContain('Unable to load data.');
    fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
    // Two calls: one on mounting, one from Retry, which also goes back to the loading view.
    expect([shown(), fetchAction.mock.calls.length]).toEqual(['wait', 2]);
  });
});
