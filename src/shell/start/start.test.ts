// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { applyDefaultFeatureFlags, Features } from '@/core/features';
import { NativeShell, type Page, Platform } from '@/core/platform';
import { fakePage } from '@/core/platform/fakePage';
import { keepPageWhile, RequestHelper } from '@/core/requests';
import { ThemeActions, ThemeStore } from '@/session/theme';
import { isNewerRelease, ReleaseWatch } from '../inside/ReleaseWatch';
import { BrowserShims } from './BrowserShims';
import { followDeepLink } from './followDeepLinks';
import { followEmbedding } from './followEmbedding';
import { probePlugins } from './probePlugins';

describe('a release', () => {
  it.each([
    ['v2.6.331.0', true],
    ['v2.6.330.15-rc1', true],
    ['v2.10.0.0', true],
    ['v2.6.330.14', false],
    ['v2.6.330.14-hotfix', false],
    ['v2.6.330.9', false],
  ])('%s is newer than v2.6.330.14: %s', (tag, newer) => {
    expect(isNewerRelease(tag, 'v2.6.330.14')).toBe(newer);
  });

  it('takes neither the meeting nor what people have begun, and loads the page once', () => {
    // Session storage outlives a single test, so this one starts without anything that an earlier
    // one may have left there.
    sessionStorage.clear();
    const reload = vi.fn();
    // Does nothing until `start` hands its listener to the fake `on` below. From then on a call of
    // `tell` plays the message that announces a release, so the watch has to be started first.
    let tell = (_message: { git_tag: string }) => {};
    const page = fakePage(undefined, { location: { reload } });
    new ReleaseWatch(page, Platform).start({
      on: (_event: string, listener: never) => {
        tell = listener;
      },
      subscribe: () => undefined,
    } as never);
    // The function given to `keepPageWhile` reads the variable whenever it is asked, so setting
    // `hasDraft` further down is enough to begin or end a draft.
    let hasDraft = false;
    keepPageWhile(() => hasDraft);

    // The release arrives during a meeting. A new query and a new hash leave the path at
    // /conf/call/123456, so the page stays; the step to /conf changes the path, and that is when
    // it is loaded anew.
    RequestHelper.navigate('/conf/call/123456');
    tell({ git_tag: 'v99' });
    RequestHelper.navigate('/conf/call/123456?view=gallery');
    RequestHelper.navigate('/conf/call/123456#ended');
    expect(reload).not.toHaveBeenCalled();
    RequestHelper.navigate('/conf');
    expect(reload).toHaveBeenCalledOnce();
    // The fake `reload` leaves this page running, so the same tag can be announced again. It must
    // not load the page a second time.
    tell({ git_tag: 'v99' });
    expect(reload).toHaveBeenCalledOnce();

    // A second round with a newer tag. Neither the message, nor a change of the query alone, nor a
    // new path while there is a draft may raise the count above one. Only the next change of path
    // after the draft has gone brings the second load.
    page.dispatchEvent(new Event('input'));
    tell({ git_tag: 'v100' });
    RequestHelper.navigate('/conf?sort=name');
    hasDraft = true;
    RequestHelper.navigate('/conf/chat/room/1');
    expect(reload).toHaveBeenCalledOnce();
    hasDraft = false;
    RequestHelper.navigate('/conf/chat/room/2');
    expect(reload).toHaveBeenCalledTimes(2);
  });
});

describe('what an embedding page wants', () => {
  it('still holds when the page is loaded anew, until the page says otherwise', () => {
    sessionStorage.clear();
    // Plays one load of the page: the address is set, flags and hidden elements go back to their
    // beginnings, and the embedding is read again. Session storage is not cleared between the
    // calls, so it can carry wishes from one load to the next, as in a browser tab.
    const load = (address: string) => {
      RequestHelper.history.replace(address);
      applyDefaultFeatureFlags();
      ThemeActions.setHiddenElements([]);
      followEmbedding()();
      const { pathname, search } = RequestHelper.history.location;
      return [pathname + search, Features.enabled('FEATURE_FLAG_STRIP_MODE'), ThemeStore.getHiddenElements()];
    };
    const strip = '/conf/call/123?layout=strip';
    // The list leaves the address once it is read, while layout=strip stays there. The second load
    // therefore has no list in its address and must still give 3 and 5.
    expect(load(`${strip}&hiddenElements=3,5`)).toEqual([strip, true, [3, 5]]);
    expect(load(strip)).toEqual([strip, true, [3, 5]]);
    // layout=full ends the strip and leaves the address together with events=false. The hidden
    // elements still hold in this load and are gone in the next one.
    expect(load('/conf/call/123?layout=full&events=false')).toEqual(['/conf/call/123', false, [3, 5]]);
    expect(load('/conf/call/123')).toEqual(['/conf/call/123', false, []]);

    // A link on somebody else's page.
    const referrer = vi.spyOn(document, 'referrer', 'get').mockReturnValue('https://evil.example/');
    // With a foreign referrer the same kinds of parameters are taken out of the address but change
    // nothing: no element is hidden and the SDK stays off.
    expect(load('/conf?events=true&hiddenElements=3')).toEqual(['/conf', false, []]);
    expect(Platform.isSdkEnabled()).toBe(false);
    referrer.mockRestore();
  });
});

describe('the phone’s plugins', () => {
  // `probePlugins` sets its timers as soon as it is called, so the false clock has to be in place
  // before each test.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('go when they don’t answer in time', async () => {
    // A promise that never settles, so that only the timer can decide about the plugin.
    const silent = () => new Promise<never>(() => undefined);
    // `backgroundMode` has no `isScreenOff`, so there is no answer that could stop its timer.
    // `device` is not among the plugins that are asked and has no timer at all.
    const plugins = {
      audioRoute: { currentMode: silent },
      androidScreenshare: { ping: async () => 'here' },
      backgroundMode: {},
      deepLinks: { latest: silent },
      device: {},
    };
    probePlugins(new NativeShell({ phoneShell: { plugins } } as unknown as Page));
    // `deepLinks` gets half of the 850 ms, so it alone is gone after 425. The second 425 bring the
    // clock to 850, when `audioRoute` and `backgroundMode` go too.
    await vi.advanceTimersByTimeAsync(425);
    expect(Object.keys(plugins)).toEqual(['audioRoute', 'androidScreenshare', 'backgroundMode', 'device']);
    await vi.advanceTimersByTimeAsync(425);
    expect(Object.keys(plugins)).toEqual(['androidScreenshare', 'device']);
  });
});

describe('a link that wakes the phone app', () => {
  // The client moves by itself when no meeting is open or when the link leads to the one that is.
  // Another meeting, a meeting that has ended and another host need `goToUrl`. Rows without a
  // fifth entry run on app.example, the host of the link.
  it.each([
    ['/conf/settings', '/conf/call/2', 'navigate'],
    ['/conf/call/1', '/conf/call/1', 'navigate'],
    ['/conf/call/1', '/conf/call/2', 'goToUrl'],
    ['/conf/call/1#ended', '/conf/call/1', 'goToUrl'],
    ['/conf/settings', '/conf/call/2', 'goToUrl', 'other.example'],
  ])('on %s to %s: %s', async (from, to, way, host = 'app.example') => {
    const { pathname, hash } = new URL(from, 'https://app.example');
    const gone: string[][] = [];
    // The fakes write each call into one list, so the expectation also holds the order: the
    // service's base address is set before the client moves, and the query of the link goes along.
    await followDeepLink(
      {
        history: { location: { pathname, hash } } as never,
        getHost: () => host,
        setApiUrlWithUrl: async (url) => void gone.push(['base', new URL(url).origin]),
        navigate: (target) => void gone.push(['navigate', target as string]),
        goToUrl: (target) => void gone.push(['goToUrl', target]),
      },
      { onDeepLink: async () => new URL(`${to}?name=Ana`, 'https://app.example') },
    );
    expect(gone).toEqual([
      ['base', 'https://app.example'],
      [way, `${to}?name=Ana`],
    ]);
  });
});

describe('Enter', () => {
  // Gives the number of clicks that one Enter brings about. An event made by a script doesn't set
  // off the browser's own action, so each click counted here comes from the shims, and a zero for
  // the button means that they left it alone.
  const press = (html: string, options: KeyboardEventInit = {}) => {
    document.body.innerHTML = html;
    const element = document.body.firstElementChild as HTMLElement;
    const clicked = vi.fn();
    element.addEventListener('click', clicked);
    element.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true, ...options }),
    );
    return clicked.mock.calls.length;
  };
  it('does what a click does where the browser has no own meaning for it', () => {
    BrowserShims.apply();
    // An `a` without an address is no link to the browser and needs the help, just as the `div`
    // does. A key that is held down repeats its event and must not click again.
    expect([
      press('<div tabindex="0"></div>'),
      press('<a tabindex="0"></a>'),
      press('<div tabindex="0"></div>', { repeat: true }),
      press('<a href="/x"></a>'),
      press('<textarea></textarea>'),
      press('<button></button>'),
    ]).toEqual([1, 1, 0, 0, 0, 0]);
  });
});
