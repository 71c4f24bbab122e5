// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { beforeEach, expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { DashboardActions } from '@/session/dashboard';
import { ThemeActions, ThemeStore } from '@/session/theme';
import { followEmbedding } from '@/shell/start/followEmbedding';
import { enable } from './Dashboard';

const frame = document.createElement('iframe');
document.body.append(frame);
let heard: { event: string; [field: string]: unknown }[] = [];
// With another window as opener, and a frame ancestor that matches the referrer's origin, this
// page looks like a popup that an allowed host has opened.
Object.assign(window, { opener: frame.contentWindow, frameAncestors: 'https://surgery.example' });
Object.defineProperty(document, 'referrer', { value: 'https://surgery.example/', configurable: true });
// Messages land in `heard` within the call that sends them, so a test can look right after an
// action without waiting.
frame.contentWindow!.postMessage = ((data: (typeof heard)[number]) => heard.push(data)) as never;
const place = () => location.pathname + location.search;

beforeEach(() => {
  enable(null).disconnect();
  Platform.setSdkEnabled('false');
  history.replaceState(null, '', '/conf');
  RequestHelper.history.replace('/conf');
  // Comes after the disconnect, so that whatever it may send doesn't count in the next test.
  heard = [];
});

it('opens the services that its host names, and gives them back after a reload', () => {
  const { dashboard } = enable(null, true);
  expect(place()).toBe('/conf/loading');
  expect(heard.map(({ event }) => event)).toEqual(['NAVIGATE', 'READY']);
  const opened = ([service, pathname, options]: [string, string?, object?]) => {
    dashboard!.load(service, pathname, options as never);
    return place();
  };
  // The calls build on one another: an empty service name leaves the address where "Contacts" put
  // it. An empty `layout` is dropped from the query, `returnUrl` is encoded, and `bot` doesn't
  // show in the address.
  expect(
    (
      [
        ['Meet', '/schedule'],
        ['Drive', 'files'],
        ['Contacts', '/7', { layout: '', returnUrl: 'https://a.example' }],
        [''],
        ['Team', '/room/12', { layout: 'list', bot: true }],
      ] as [string, string?, object?][]
    ).map(opened),
  ).toEqual([
    '/conf/conferences/schedule',
    '/conf/drive',
    '/conf/address_book/7?returnUrl=https%3A%2F%2Fa.example',
    '/conf/address_book/7?returnUrl=https%3A%2F%2Fa.example',
    '/conf/chat/room/12?layout=list',
  ]);
  expect(() => dashboard!.load('Admin')).toThrow('Not Allowed');
  // Plain objects inherit `constructor`, so a bare lookup by name would find something. It has to
  // be refused like an unknown service.
  expect(() => dashboard!.load('constructor')).toThrow('Not Allowed');
  // The refused calls have sent nothing after the move to Team.
  expect(heard.at(-1)).toMatchObject({ event: 'NAVIGATE', service: 'Team', pathname: '/room/12' });

  // Signing in leads to the dashboard's own first page, and draws it anew.
  RequestHelper.history.replace('/conf');
  // At the bare first page, enabling again leads back to the last place that was loaded.
  enable(null, true);
  expect(place()).toBe('/conf/chat/room/12?layout=list');
  // An address that already names a page is kept instead.
  RequestHelper.history.replace('/conf/conferences/schedule?id=7');
  enable(null, true);
  expect(place()).toBe('/conf/conferences/schedule?id=7');

  dashboard!.onMessage({ type: 'dashboard', action: 'setHiddenElements', ids: [3, 5] });
  const shown = ThemeStore.getHiddenElements();
  // Empties the store, so the second reading can only be [3, 5] if the function that
  // `followEmbedding` returns puts the list back.
  ThemeActions.setHiddenElements('');
  followEmbedding()();
  expect([shown, ThemeStore.getHiddenElements()]).toEqual([
    [3, 5],
    [3, 5],
  ]);
});

it('tells of rooms once, and of meetings that its host wants to open', () => {
  enable(null, true).dashboard!.load('Team');
  heard = [];
  const rooms = [
    { id: 12, room_type: 1, accounts: [] },
    { id: 13, room_type: 2, slug: 'news', organization_id: 1, accounts: [] },
  ];
  DashboardActions.receivedChatRooms(rooms);
  // The content is equal but the objects are new: only a comparison by value keeps this from
  // causing a second ROOM_LIST.
  DashboardActions.receivedChatRooms(structuredClone(rooms));
  dispatch({ type: 'NAVIGATE_TO_CALL', accessCode: 482, params: { a: 1 } });
  dispatch({ type: 'NAVIGATE_TO_SCHEDULE', id: 7, params: {} });
  // Room 12 has no slug, so it is listed under `rooms` with its id as path; 13 has one and goes to
  // `channels` as /room/news. The access code 482 arrives as text, while the schedule's id stays a
  // number.
  expect(heard).toEqual([
    {
      type: 'dashboard',
      event: 'ROOM_LIST',
      rooms: { 12: { accounts: [], path: '/room/12' } },
      channels: { 13: { accounts: [], path: '/room/news' } },
    },
    { type: 'dashboard', event: 'NAVIGATE_TO_CALL', accessCode: '482', options: { a: 1 } },
    { type: 'dashboard', event: 'NAVIGATE_TO_SCHEDULE', id: 7, options: {} },
  ]);
});
