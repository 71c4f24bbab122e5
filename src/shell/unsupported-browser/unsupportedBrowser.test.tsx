// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { Platform } from '@/core/platform';
import { ConferenceCall } from '@/meeting/state/conference';
import { SessionContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import { UnsupportedBrowserPage } from './UnsupportedBrowserPage';

/**
 * The 80 in this string is what the row for the old Chrome expects to find on the page as "(v80)".
 */
const OLD_CHROME = 'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/80.0.3987.0 Safari/537.36';
const FIREFOX = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64; rv:133.0) Gecko/20100101 Firefox/133.0';
/**
 * Names itself CriOS, not Chrome, yet must be taken for Chrome on iOS: its row expects the advice
 * to copy the address into Safari.
 */
const IPHONE_CHROME =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 14_4 like Mac OS X) AppleWebKit/605.1.15 CriOS/100.0 Mobile/15E148 Safari/604.1';
/**
 * Used as the mocked address and as an expected text, since the link on the page is named by its
 * address.
 */
const STREAM = 'https://stream.example/live';

// Takes the rendered page out of the document after each row; otherwise the next row would find
// the texts of the one before in the body.
afterEach(cleanup);

// A row holds its name, the user agent, the switches that differ from the defaults, and the texts
// to be found. Listing STREAM does double duty: it asks for the text and also sets the expected
// number of links to 1 instead of 0.
it.each([
  ['an old Chrome', OLD_CHROME, {}, ['Your browser is outdated', '(v80)', 'Call by phone', STREAM]],
  ['Firefox with an app', FIREFOX, { app: true }, ['Join your meeting', '123 456', 'Download app', STREAM]],
  ['Firefox without one', FIREFOX, {}, ['Join your meeting', 'Chrome, Edge, Firefox or Safari', STREAM]],
  ['Firefox after the stream', FIREFOX, { isOver: true }, ['Join your meeting']],
  ['a session of another page', FIREFOX, { app: true, sso: true }, ['Join your meeting']],
  ['after a failure', FIREFOX, { app: true, failed: true }, ['Join your meeting']],
  [
    'Chrome on an iPhone',
    IPHONE_CHROME,
    {},
    ['copy the URL into Safari', 'Copy & paste the URL into Safari', STREAM],
  ],
])(
  'tells %s how to take part',
  (_, userAgent, { app, sso = false, failed = false, isOver = false }: Record<string, boolean>, texts) => {
    applyDefaultFeatureFlags();
    // Has to be in place before the rendering, because the page asks about the platform while it
    // renders.
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
    // With the frame ruled out, `sso` alone decides in these rows whether the reader is another
    // page's guest.
    vi.spyOn(Platform, 'isIframe').mockReturnValue(false);
    dispatch({ type: 'RECEIVE_ACCOUNT', account: {} });
    // Only a Windows address is ever given, which suits the rows with `app`: they all use the
    // Firefox agent on Windows.
    dispatch({
      type: 'RECEIVE_SITE',
      site: { info: { windows_app_url: app ? 'https://apps.example/windows' : '' } },
    });
    vi.spyOn(ConferenceCall, 'isLoaded').mockReturnValue(true);
    vi.spyOn(ConferenceCall, 'getAccessCode').mockReturnValue('123 456');
    vi.spyOn(ConferenceCall, 'getPrimaryId').mockReturnValue(7);
    // The addresses below are returned even when the stream is over, so the row with `isOver`
    // shows that the page goes by this answer and not by the mere presence of an address.
    vi.spyOn(ConferenceCall, 'isStreaming').mockReturnValue(!isOver);
    // The second target has no address to watch at, the case that `useMeeting` filters out. The
    // cast is needed because the entries carry just the two fields that matter here.
    vi.spyOn(ConferenceCall, 'getSharedStreams').mockReturnValue([
      { target: 'youtube', share_url: STREAM },
      { target: 'facebook', share_url: null },
    ] as never);
    render(
      <InEnglish>
        <SessionContext value={{ sso }}>
          <UnsupportedBrowserPage isErrorBoundary={failed} />
        </SessionContext>
      </InEnglish>,
    );
    // The text of the whole body is joined without regard to elements, so an expected text may run
    // across several of them. The loop proves presence only; absence is checked for the stream's
    // link alone.
    const shown = document.body.textContent;
    for (const text of texts) expect(shown).toContain(text);
    // The query that may come back empty is used because 0 is a valid result: after a failure the
    // mocks still stream, but no link may appear.
    expect(screen.queryAllByRole('link', { name: STREAM })).toHaveLength(texts.includes(STREAM) ? 1 : 0);
  },
);
