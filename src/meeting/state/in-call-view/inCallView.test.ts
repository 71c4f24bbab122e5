/*
 * Checks how the view store moves between gallery and stage when people share, pin, leave or
 * choose for themselves, and what it remembers. Most tests act on the shared store through
 * dispatched actions, with a map in place of the device's local storage, so what is shown and what
 * is remembered can be told apart. Each starts with an emptied map and a meeting of three people.
 * The phone tests build a store of their own, because orientation is read in the constructor.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { InCallViewType } from '@/core/constants';
import {
  type Action,
  ActionDispatcher,
  Dispatcher,
  dispatch,
  Emitter,
  type StoreEvents,
} from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { Platform } from '@/core/platform';
import { Presentations } from '../presentations';
import { openMeeting, person, receive, update } from '../testMeeting';
import { InCallViews } from './InCallViewStore';
import { InCallViewActions, InCallViewStore } from './index';

const stored = new Map<string, string>();
const view = () => InCallViewStore.getActiveViewType();
const choose = (viewType: InCallViewType) => InCallViewActions.changeInCallView(viewType);
/**
 * Person 2 starts or stops sharing a screen. The videoType is what counts, as the store ignores
 * tracks that aren't a desktop.
 */
const share = (isOn: boolean) =>
  dispatch({
    type: isOn ? 'RECEIVE_REMOTE_VIDEO_TRACK' : 'REMOTE_VIDEO_TRACK_STOPPED',
    payloads: [{ participantId: 2, track: { stream: {}, videoType: 'desktop', ssrc: 1 } }],
  } as unknown as Action);
const pin = (type: 'PIN_PARTICIPANT' | 'UNPIN_PARTICIPANT') => dispatch({ type, participantId: 3 });

beforeEach(() => {
  stored.clear();
  // A key that isn't stored gives the caller's default, so with an empty map the view falls back
  // to the gallery.
  vi.spyOn(Platform, 'getLocalValue').mockImplementation(
    ((key: string, byDefault = null) => stored.get(key) || byDefault) as never,
  );
  vi.spyOn(Platform, 'setLocalValue').mockImplementation((key, value) => void stored.set(key, value));
  vi.spyOn(Platform, 'clearLocalValue').mockImplementation((key) => void stored.delete(key));
  openMeeting();
  receive(person(1), person(2), person(3));
});

// The share ends while person 3 is still pinned, so the stage stays. Choosing the gallery is
// refused for the same reason and, as people are visible, isn't stored either, which leaves the
// map empty. Only the unpinning frees the gallery.
it('leaves the gallery for what all look at, and returns when nothing of it is left', () => {
  const seen = [view()];
  for (const act of [() => share(true), () => pin('PIN_PARTICIPANT'), () => share(false)]) {
    act();
    seen.push(view());
  }
  choose('gallery');
  seen.push(view());
  pin('UNPIN_PARTICIPANT');
  seen.push(view());
  expect([seen, stored.size]).toEqual([
    ['gallery', 'tiles-left', 'tiles-left', 'tiles-left', 'tiles-left', 'gallery'],
    0,
  ]);
});

// No unpin is dispatched here. The store notices after the update that the gallery has become
// possible again, and restores it.
it('returns to the gallery when whoever had the stage has gone', () => {
  pin('PIN_PARTICIPANT');
  const seen = [view()];
  update({ id: 3, msg_type: 'partial', on_call_status: 'left_call', viewing_call: false });
  expect([...seen, view()]).toEqual(['tiles-left', 'gallery']);
});

// The pin outlasts the absence, so the return takes the gallery away again.
it('returns to the stage with whoever is still pinned and comes back', () => {
  pin('PIN_PARTICIPANT');
  update({ id: 3, msg_type: 'partial', on_call_status: 'left_call', viewing_call: false });
  update({ id: 3, msg_type: 'partial', on_call_status: 'on_call', viewing_call: true });
  expect(view()).toBe('tiles-left');
});

it('stays on the stage when the mode of the meeting changes during a share', () => {
  share(true);
  dispatch({ type: 'UPDATE_PARTICIPANTS_ON_CONFERENCE_MODE_CHANGE', mode: 'PRESENTATION_MODE' });
  expect(view()).toBe('tiles-left');
});

// Events only lead out of the gallery, never from one stage to the other, so tiles-bottom survives
// the share. It is stored as code 2, which the next meeting reads.
it('keeps the stage that the viewer chose through it all, also for the next meeting', () => {
  choose('tiles-bottom');
  share(true);
  share(false);
  openMeeting();
  expect([view(), stored.get('IN_CALL_VIEW')]).toEqual(['tiles-bottom', '2']);
});

// With nobody visible the wish for the gallery is stored but not shown, so the view stays at the
// remembered tiles-left. The first people to arrive make the gallery possible, and the restore
// then finds the wish.
it('gives whoever comes first the gallery that they want once there is somebody to see', () => {
  choose('tiles-left');
  openMeeting();
  choose('gallery');
  expect(view()).toBe('tiles-left');
  receive(person(1), person(2));
  expect(view()).toBe('gallery');
});

it('follows whatever can be presented, whoever adds it', () => {
  let isOn = false;
  // The view store waits for the stores of all presentations on each action, so this one needs a
  // real dispatch token.
  const store = Object.assign(new Emitter<StoreEvents>(), {
    dispatchToken: Dispatcher.register(() => undefined),
  });
  Presentations.add('whiteboard', { store, isActive: () => isOn });
  // Any action would do, as the store looks at the presentations after each one. Ending with false
  // leaves nothing presented for later tests.
  const seen = [true, false].map((next) => {
    isOn = next;
    dispatch({ type: 'UPDATE_SPEAKER_VIEW' });
    return [view(), InCallViewStore.isGalleryViewToggleable()];
  });
  expect(seen).toEqual([
    ['tiles-left', false],
    ['gallery', true],
  ]);
});

// Shares return early while recording, but a pin goes straight to the change of view and so still
// leaves the gallery.
it('leaves a recording as it is, but for pins', () => {
  vi.spyOn(Platform, 'getSessionValue').mockReturnValue(null);
  dispatch({
    type: 'RECEIVE_FEATURE_FLAGS',
    featureFlags: [{ name: 'FEATURE_FLAG_RECORDER_MODE', active: true, final: true }],
  });
  share(true);
  expect(view()).toBe('gallery');
  pin('PIN_PARTICIPANT');
  expect(view()).toBe('tiles-left');
  // The flag would otherwise stay on and make later tests run as a recording.
  FeatureActions.disable('FEATURE_FLAG_RECORDER_MODE');
});

// Self view is stored only while hidden, and its key is removed on the way back. The view for two
// is written as yes or no each time, and starts as on, so one toggle stores no.
it('remembers both switches, the first only while it is set', () => {
  InCallViewActions.toggleSelfView();
  InCallViewActions.toggleP2PView();
  expect([InCallViewStore.isSelfViewHidden(), Object.fromEntries(stored)]).toEqual([
    true,
    { 'hide-self-view': 'true', 'p2p-view': 'no' },
  ]);
  InCallViewActions.toggleSelfView();
  expect([InCallViewStore.isP2PViewEnabled(), [...stored.keys()]]).toEqual([false, ['p2p-view']]);
});

it.each([
  ['upright', true, 'tiles-bottom'],
  ['across', false, 'tiles-left'],
])('gives a phone held %s the stage that fits', (_, matches, expected) => {
  // Code 3 is tiles-left. A phone takes from it only that it isn't the gallery; which stage it
  // gets depends on how it is held, so upright gives tiles-bottom all the same.
  stored.set('IN_CALL_VIEW', '3');
  // Inherits the mocked storage from Platform and replaces only what tells a phone and its
  // orientation, leaving the shared object as it was.
  const platform = Object.assign(Object.create(Platform), {
    isMobile: () => true,
    isIframe: () => false,
    queryPortrait: () => ({ matches, addEventListener: () => undefined }),
  });
  // A dispatcher of its own keeps this second store from hearing the actions meant for the shared
  // one.
  expect(new InCallViews(new ActionDispatcher(), platform).getActiveViewType()).toBe(expected);
});
