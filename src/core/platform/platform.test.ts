/*
 * Checks what `PlatformFacts` concludes about the browser, its stored session values and the page
 * that embeds it, and then the channel helper that speaks with other windows. Nearly every test
 * goes through `platform`, which builds a fake page around a user-agent text and returns the facts
 * read from it. What a test needs to differ, such as a missing API, a referrer or a parent window,
 * it passes as extra properties of that page.
 */
import { describe, expect, it, vi } from 'vitest';
import { fakePage } from './fakePage';
import { BroadcastChannelHelper, PlatformFacts } from './index';

const KIT = 'AppleWebKit/537.36 (KHTML, like Gecko)';
const IOS_KIT = 'AppleWebKit/605.1.15 (KHTML, like Gecko)';
const MAC = `Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)`;
const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4_1 like Mac OS X)';

class RTCRtpTransceiver {}
// Defined on the prototype, since a bare class has no such property for a lookup there to find;
// null is also what a real transceiver holds before anything is negotiated.
Object.defineProperty(RTCRtpTransceiver.prototype, 'currentDirection', { enumerable: true, value: null });
/**
 * Every fake page gets these before its own additions, so a case can take a single one away, as `{
 * WebSocket: undefined }` does below.
 */
const media = {
  WebSocket: {},
  RTCPeerConnection: class {},
  RTCRtpTransceiver,
  RTCRtpReceiver: {},
  RTCRtpSender: {},
  AudioNode: {},
};

/**
 * `more` is spread last and only one level deep: a `navigator` in it replaces the whole default
 * one, media devices included. The page is returned too, so that a test can change it after the
 * facts were made.
 */
function platform(userAgent: string, more: object = {}) {
  const mediaDevices = { enumerateDevices: vi.fn(), getUserMedia: vi.fn() };
  const navigator = { userAgent, mediaDevices, mediaCapabilities: { decodingInfo: vi.fn() } };
  const page = fakePage('https://app.example/', { navigator, ...media, ...more });
  return { is: new PlatformFacts(page), page };
}

describe('the device', () => {
  // Each expectation reads browser, version, system, system version, device type, engine, grade.
  // The browser version is a number, so `133.0` becomes 133 while `17.4` stays; the system version
  // remains text, so Windows keeps `10.0`. The two Android rows differ in the word `Mobile`, whose
  // absence makes a tablet.
  it.each([
    [`${MAC} ${KIT} Chrome/130.0.0.0 Safari/537.36`, 'Chrome 130 mac 10.15.7 desktop blink a'],
    [`${MAC} ${IOS_KIT} Version/17.4 Safari/605.1.15`, 'Safari 17.4 mac 10.15.7 desktop webkit a'],
    [
      'Mozilla/5.0 (Windows NT 10.0; Win64; x64; rv:133.0) Gecko/20100101 Firefox/133.0',
      'Firefox 133 windows 10.0 desktop gecko a',
    ],
    [
      `Mozilla/5.0 (Windows NT 10.0; Win64; x64) ${KIT} Chrome/131.0.0.0 Safari/537.36 Edg/131.0.2903.86`,
      'Microsoft Edge 131 windows 10.0 desktop msedge a',
    ],
    [
      'Mozilla/5.0 (Windows NT 6.1; Trident/7.0; rv:11.0) like Gecko',
      'Internet Explorer 11 windows 6.1 desktop msie c',
    ],
    [
      `Mozilla/5.0 (X11; Linux x86_64) ${KIT} Chrome/80.0.3987.0 Safari/537.36`,
      'Chrome 80 linux null desktop blink c',
    ],
    [
      `Mozilla/5.0 (X11; CrOS x86_64 14541.0.0) ${KIT} Chrome/130.0.0.0 Safari/537.36`,
      'Chrome 130 chromeos 14541.0.0 desktop blink a',
    ],
    [
      `Mozilla/5.0 (Linux; Android 14; Pixel 8) ${KIT} Chrome/130.0.0.0 Mobile Safari/537.36`,
      'Chrome 130 android 14 mobile blink a',
    ],
    [
      `Mozilla/5.0 (Linux; Android 13; SM-X900) ${KIT} SamsungBrowser/23.0 Chrome/115.0.0.0 Safari/537.36`,
      'Samsung Internet 23 android 13 tablet blink a',
    ],
    [
      `${IPHONE} ${IOS_KIT} Version/17.4 Mobile/15E148 Safari/604.1`,
      'Safari 17.4 ios 17.4.1 mobile webkit a',
    ],
    [
      `${IPHONE} ${IOS_KIT} CriOS/130.0.6723.90 Mobile/15E148 Safari/604.1`,
      'Chrome 130 ios 17.4.1 mobile webkit a',
    ],
    ['', ' NaN null null desktop null x'],
  ])('%s', (userAgent, facts) => {
    const { is } = platform(userAgent);
    const found = [is.browser(), is.browserVersion(), is.os(), is.osVersion(), is.deviceType()];
    // `String` spells out null and NaN, which `join` alone would turn null into nothing for. An
    // empty user agent has an empty browser name, hence the leading space in the last row.
    expect([...found, is.engine(), is.grade()].map(String).join(' ')).toBe(facts);
  });

  it('sees the tablet behind a Mac', () => {
    // The same text as the Mac row with Safari above, where the system is `mac`. Only the presence
    // of `ontouchstart` tells the two apart, as its value here is null.
    const { is } = platform(`${MAC} ${IOS_KIT} Version/17.4 Safari/605.1.15`, { ontouchstart: null });
    // `isOnMac` stays true for such a tablet, so code that means a real Mac has to ask
    // `isOnMacDesktop`.
    expect([is.isOnMac(), is.isIpad(), is.isOnIos(), is.isTablet(), is.isOnMacDesktop(), is.os()]).toEqual([
      true,
      true,
      true,
      true,
      false,
      'ios',
    ]);
    expect(is.hotkeySuffix('button_bar.mute')).toBe('button_bar.mute_mobile');
  });
});

it('offers speakers only where the client can choose one', () => {
  class HTMLMediaElement {
    /**
     * Both browsers get the method, so having it isn't enough: Firefox is still answered with
     * false.
     */
    setSinkId() {}
  }
  const offers = (userAgent: string) => platform(userAgent, { HTMLMediaElement }).is.supportsAudioOutputAPI();
  expect([
    offers(`${MAC} ${KIT} Chrome/130.0.0.0 Safari/537.36`),
    offers('Mozilla/5.0 (Windows NT 10.0; Win64; x64; rv:133.0) Gecko/20100101 Firefox/133.0'),
  ]).toEqual([true, false]);
});

describe('isSupportedBrowser', () => {
  // Only the system version changes, from 17.4.1 to 14.2; the browser is named by the rest of each
  // text.
  const oldIphone = IPHONE.replace('17_4_1', '14_2');
  // The last case brings its own navigator, with an empty user agent and no media devices, and is
  // supported all the same because of `phoneShell`. The one without sockets has the same user
  // agent as the current Chrome, so the missing API alone decides.
  it.each([
    ['a current Chrome', `${MAC} ${KIT} Chrome/130.0.0.0 Safari/537.36`, {}, true],
    ['Chrome 80', `${MAC} ${KIT} Chrome/80.0.0.0 Safari/537.36`, {}, false],
    ['Firefox on iOS 14', `${oldIphone} ${IOS_KIT} FxiOS/40.0 Mobile/15E148 Safari/605.1.15`, {}, false],
    ['Safari on iOS 14', `${oldIphone} ${IOS_KIT} Version/14.0 Mobile/15E148 Safari/604.1`, {}, true],
    ['one without sockets', `${MAC} ${KIT} Chrome/130.0.0.0 Safari/537.36`, { WebSocket: undefined }, false],
    ['the phone shell', '', { phoneShell: {}, navigator: { userAgent: '' } }, true],
  ])('%s', (_name, userAgent, more: object, supported) => {
    expect(platform(userAgent, more).is.isSupportedBrowser()).toBe(supported);
  });
});

describe('storage', () => {
  it('falls back where it is empty or blocked', () => {
    const { is, page } = platform('');
    // A stored empty text counts as no value, so the fallback is answered.
    is.setSessionValue('k', '');
    expect([is.getSessionValue('k', 'x'), is.getSessionValue('none')]).toEqual(['x', null]);
    // Browsers that block storage throw as soon as the property is read, before any method of it
    // is called.
    Object.defineProperty(page, 'sessionStorage', {
      get: () => {
        throw new Error('blocked');
      },
    });
    // Neither call may let the error out, or the test would end here.
    is.setSessionValue('k', 'v');
    is.clearSessionValue('k');
    // With storage blocked, the third argument goes before the second, and without either the
    // answer is null.
    expect([
      is.getSessionValue('k'),
      is.getSessionValue('k', 'x'),
      is.getSessionValue('k', 'x', 'y'),
    ]).toEqual([null, 'x', 'y']);
  });
});

describe('what an embedding page asks for', () => {
  it('is kept while it makes sense, and forgotten with the embedding', () => {
    const { is } = platform('');
    is.setSdkEnabled('true');
    is.setMeetingAction('popup');
    // An unknown action is passed over and the earlier `popup` stays.
    is.setMeetingAction('other');
    is.setLayout('main');
    expect([is.isSdkEnabled(), is.getMeetingAction(), is.getLayout()]).toEqual([true, 'popup', 'main']);
    is.setMeetingAction('auto');
    // Turning the embedding off is enough to bring the layout from `main` back to `full`; nobody
    // sets it again.
    is.setSdkEnabled('false');
    expect([is.isSdkEnabled(), is.getMeetingAction(), is.getLayout()]).toEqual([false, 'auto', 'full']);
  });

  it('keeps addresses of sites that may embed the client alone as the way back', () => {
    const { is } = platform('', { frameAncestors: 'https://host.example' });
    // The second address begins with the allowed origin as text but names another host, so
    // comparing beginnings would let it through.
    for (const url of ['javascript:alert(1)', 'https://host.example.evil.example', 'https://evil.example/x'])
      is.setExternalReturnUrl(url);
    expect(is.getExternalReturnUrl()).toBeNull();
    is.setExternalReturnUrl('https://host.example/x');
    expect(is.getExternalReturnUrl()).toBe('https://host.example/x');
  });

  // A `top` or `parent` other than the page itself means that it runs in a frame. Being framed
  // doesn't help a referrer that isn't allowed, but a frame without any referrer counts, where a
  // plain window without one doesn't.
  it.each([
    ['https://host.example/visit', {}, true],
    ['https://evil.example/', {}, false],
    ['https://evil.example/', { top: {}, parent: {} }, false],
    // our own pages show what others wrote, links among it
    ['https://app.example/conf', { top: {}, parent: {} }, false],
    ['', {}, false],
    ['', { parent: {} }, true],
  ])('counts for a page opened from "%s" with %o: %s', (referrer, more, counts) => {
    const { is } = platform('', { frameAncestors: 'https://host.example', document: { referrer }, ...more });
    expect(is.host.hasOpenedPage()).toBe(counts);
  });

  it('closes windows by themselves, frames only when told to', () => {
    // A `top` that isn't the page makes this one framed. The setter answers with what now holds:
    // false by default in a frame, true when told so, and true by default in a window.
    const framed = platform('', { top: {} }).is;
    expect([framed.setAutoClose(), framed.setAutoClose(true), platform('').is.setAutoClose()]).toEqual([
      false,
      true,
      true,
    ]);
  });
});

it('tells the page that opened it that the participant left, and no other page', () => {
  const opener = { postMessage: vi.fn() };
  const host = 'https://surgery.example';
  const frameAncestors = `${host} https://*.clinic.example`;
  // Each call builds a new page with the same opener, so the calls on `opener` add up in order.
  const leave = (referrer: string) =>
    platform('', { opener, frameAncestors, document: { referrer } }).is.emitLegacyLeaveEvent({
      reason: 'kicked',
    });
  const left = { type: 'ombrixLeaveCallEvent', reason: 'kicked' };
  leave('https://a.clinic.example/');
  // One that doesn't say where it comes from may be any of those that are allowed; the browser knows.
  leave('');
  leave('https://elsewhere.example/');
  // The wildcard entry can't be a target for `postMessage`, which takes one exact origin, so the
  // first visitor is addressed by its own origin and the other two by the plain `host`. The
  // browser delivers only if the opener really has that origin, so the page from elsewhere hears
  // nothing.
  expect(opener.postMessage.mock.calls).toEqual([
    [left, 'https://a.clinic.example'],
    [left, host],
    [left, host],
  ]);
  const postMessage = vi.fn();
  // With no opener and no frame around it, a window is its own parent, and it must not send the
  // message to itself.
  platform('', { postMessage }).is.emitLegacyLeaveEvent();
  expect(postMessage).not.toHaveBeenCalled();
});

describe('BroadcastChannelHelper', () => {
  it('speaks with other windows until it is closed, and is silent where there are no channels', async () => {
    const here = new BroadcastChannelHelper<string>('test');
    const heard = vi.fn();
    here.onMessage(({ data }) => heard(data));
    // Sent through the static method, as a channel object never hears what it has posted itself.
    BroadcastChannelHelper.postMessage('test', 'a');
    // Channels deliver later, not during the call, so the test has to wait.
    await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith('a'));
    here.close();
    // From here on the class is missing, and each call on `none` must pass without throwing.
    vi.stubGlobal('BroadcastChannel', undefined);
    const none = new BroadcastChannelHelper('test');
    none.onMessage(heard);
    none.postMessage('b');
    none.close();
  });
});
