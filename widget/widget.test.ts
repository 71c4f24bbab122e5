// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { Dashboard, Meeting } from './widgets';

const domain = 'velmora.example';
const origin = `https://${domain}`;
// Widgets left in the document, or fake timers left running, would otherwise carry over into the
// next test.
afterEach(() => {
  document.body.innerHTML = '';
  vi.useRealTimers();
});

/**
 * An iframe has a `contentWindow` only while it is in the document, so the container is attached
 * first.
 */
function place(): HTMLElement {
  const element = document.createElement('div');
  document.body.append(element);
  return element;
}
/**
 * `dispatchEvent` runs its listeners before it returns, so a test can check the outcome on the
 * next line. `source` and `origin` are set by hand because a widget judges a message by both.
 */
const say = (source: Window | null, data: object, from = origin) =>
  window.dispatchEvent(new MessageEvent('message', { source, origin: from, data }));
/** What the client's window is sent, with the origin it has to have. */
function hear(wnd: Window | null): unknown[][] {
  const heard: unknown[][] = [];
  // Messages sent before this replacement go unrecorded, so it has to come before the READY that
  // sets them off.
  wnd!.postMessage = ((data: object, to: string) => heard.push([data, to])) as never;
  return heard;
}
const addressOf = (widget: Velmora.Widget) => new URL((widget.instance as HTMLIFrameElement).src);

it('opens a meeting with what the page asks for, signed in first where it says who comes', () => {
  // False and null differ here: `skipJoin` appears as `skip_join=false`, while the null `observer`
  // is left out of the address.
  const options = { mute: { mic: true }, skipJoin: false, observer: null, name: 'Ann & Co' };
  const plain = new Meeting({ container: place(), domain }, '482 119', options);
  expect(addressOf(plain).href).toBe(
    `${origin}/conf/call/482%20119?name=Ann+%26+Co&skip_join=false&mute=mic&events=true`,
  );
  const sso = { hostId: 7, token: 'key' };
  // With `sso` the call's path and query move into `redirect_url`. An empty `mute` adds no
  // parameter, so only `events=true` remains there.
  const signed = addressOf(new Meeting({ container: place(), domain, sso }, 12, { mute: {} }));
  expect(signed.pathname).toBe('/auth');
  expect(Object.fromEntries(signed.searchParams)).toEqual({
    host_id: '7',
    login_token_public_key: 'key',
    remember_me: '0',
    redirect_url: '/conf/call/12?events=true',
  });
  expect(() => new Meeting({ container: '#nowhere', domain }, 1)).toThrow('Unable to locate');
  expect(() => new Meeting({ container: place(), domain, sso: { hostId: 7, token: '' } }, 1)).toThrow('SSO');
});

it('loads its service once the client listens, and talks to nobody else', () => {
  const chat = new Dashboard({ container: place(), domain }, 'Team', { layout: 'main' });
  const heard = hear(chat.wnd);
  const loaded = vi.fn();
  chat.on('widget.LOAD', loaded).on('dashboard.NAVIGATE', loaded);
  const unwanted = vi.fn();
  // `off` has to find the listener by the function that was given to `once`.
  chat.once('dashboard.READY', unwanted).off('dashboard.READY', unwanted);
  // Sent before the client is ready, this is dropped and not queued: the load stays the first
  // message heard.
  chat.go(1);
  say(chat.wnd, { type: 'dashboard', event: 'READY' }, 'https://elsewhere.example');
  // This name ends in the same letters with no dot before them, so a bare suffix comparison would
  // let it in.
  say(chat.wnd, { type: 'dashboard', event: 'READY' }, 'https://notvelmora.example');
  say(window, { type: 'dashboard', event: 'READY' });
  expect([chat.isReady, heard.length]).toEqual([false, 0]);

  // A company's pages lie at a name of their own.
  const company = `https://harbour.${domain}`;
  say(chat.wnd, { type: 'dashboard', event: 'READY' }, company);
  expect(heard).toEqual([[{ type: 'dashboard', action: 'load', service: 'Team', layout: 'main' }, company]]);
  // This comes from the bare domain although READY came from the company's, so accepted origins
  // are not narrowed to the last one.
  say(chat.wnd, { type: 'dashboard', event: 'NAVIGATE', service: 'Team' });
  expect(loaded.mock.calls).toEqual([[undefined], [{ service: 'Team' }]]);
  expect(unwanted).not.toHaveBeenCalled();

  // Whoever signed in there may belong to another one, and goes on at its name.
  say(chat.wnd, { type: 'dashboard', event: 'READY' }, `https://north.${domain}`);
  expect(heard.slice(1)).toEqual([[heard[0]![0], `https://north.${domain}`]]);

  say(chat.wnd, { type: 'dashboard', event: 'UNLOAD' });
  expect([chat.instance, chat.isReady, document.querySelector('iframe')]).toEqual([null, false, null]);
});

it('sends only what was meant', () => {
  const meeting = new Meeting({ container: place(), domain }, 1);
  const heard = hear(meeting.wnd);
  // Meetings become ready on the type 'room', yet what they send below has the types 'conference'
  // and 'participant'.
  say(meeting.wnd, { type: 'room', event: 'READY' });
  meeting.setCamera('yes' as never);
  meeting.setVolume(0.5);
  meeting.adjustParticipantAudio(7, { pan: -1 });
  // An id of 0 sends nothing and throws nothing, hence three messages for five calls.
  meeting.adjustParticipantAudio(0, { volume: 1 });
  meeting.muteParticipant(0);
  expect(heard.map(([data]) => data)).toEqual([
    { type: 'conference', action: 'stopCamera' },
    { type: 'conference', action: 'setVolume', volume: 0.5 },
    { type: 'participant', action: 'adjustAudio', id: 7, pan: -1 },
  ]);
  expect(() => meeting.setVolume(1.5)).toThrow(new RangeError('volume'));
  expect(() => meeting.setVolume('0.5' as never)).toThrow(TypeError);
  expect(() => meeting.adjustParticipantAudio(7, { volume: 1, pan: 2 })).toThrow(new RangeError('pan'));
  expect(() => meeting.adjustParticipantAudio(7, {})).toThrow(TypeError);
});

it('brings an element of its own and takes it away while it is hidden', () => {
  const element = document.createElement('div');
  const meeting = new Meeting({ container: element, domain }, 1);
  expect([element.isConnected, (meeting.instance as HTMLElement).style.display]).toEqual([true, 'none']);
  meeting.unload();
  expect(element.isConnected).toBe(false);
});

it('says that a popup was blocked, and takes over one that is open', async () => {
  vi.useFakeTimers();
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const target = { name: 'reception', checkExisting: true };
  const failed = vi.fn();
  new Dashboard({ container: window, domain, target: { name: 'x' } }).on('widget.ERROR', failed);
  // The listener is added after the constructor returns, so the failure has to arrive later;
  // advancing by 0 ms runs what is already due.
  await vi.advanceTimersByTimeAsync(0);
  expect(failed.mock.calls).toEqual([['Unable to open']]);

  open.mockClear();
  const popup = { closed: false, postMessage: vi.fn(), close: vi.fn() };
  const other = document.createElement('iframe');
  document.body.append(other);
  // The source of a message event is a window, so a real one from an iframe is given the stubbed
  // methods.
  const source = Object.assign(other.contentWindow!, popup);
  const reception = new Dashboard({ container: window, domain, target });
  say(source, { type: 'widget', event: '_ping', name: 'reception' }, 'https://elsewhere.example');
  say(source, { type: 'widget', event: '_ping', name: 'kitchen' });
  expect(reception.wnd).toBeNull();
  say(source, { type: 'widget', event: '_ping', name: 'reception' });
  // Once the ping is answered no window needs opening; 1.5 seconds give a pending attempt time to
  // show itself.
  await vi.advanceTimersByTimeAsync(1500);
  expect(popup.postMessage.mock.calls).toEqual([[{ type: 'widget', action: '_pong' }, origin]]);
  expect(open).not.toHaveBeenCalled();

  // A page that only asks whether to go still answers its popup: the last word comes when it does.
  popup.postMessage.mockClear();
  window.dispatchEvent(new Event('beforeunload'));
  say(source, { type: 'widget', event: '_ping', name: 'reception' });
  window.dispatchEvent(new Event('pagehide'));
  // One `_ping` for each of the two page events with the answer between them; dispatch is
  // synchronous, so the order is exact.
  expect(popup.postMessage.mock.calls.map(([{ action }]) => action)).toEqual(['_ping', '_pong', '_ping']);
  reception.unload();
});
