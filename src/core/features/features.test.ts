/*
 * Checks the flag store, the saved overrides and the start-up defaults together. The first import
 * supplies an IndexedDB for idb-keyval to work on. The first group mostly uses a store with a
 * dispatcher of its own, while the tests of saved choices and defaults also go through the shared
 * one, since the code under test dispatches there. What a person chose is read back from the
 * database itself.
 */
import 'fake-indexeddb/auto';
import { get, set } from 'idb-keyval';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { FEATURE_FLAGS } from '@/core/constants';
import { ActionDispatcher, Dispatcher } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import {
  applyDefaultFeatureFlags,
  FeatureActions,
  type FeatureFlagSetting,
  Features,
  FeaturesStore,
} from './index';

describe('Features', () => {
  let dispatcher: ActionDispatcher;
  let features: FeaturesStore;
  let changes: number;
  const start = (...featureFlags: FeatureFlagSetting[]) =>
    dispatcher.dispatch({ type: 'RECEIVE_FEATURE_FLAGS', featureFlags });
  const toggle = (name: 'FEATURE_FLAG_PUSH2TALK' | 'FEATURE_FLAG_POLL', enabled?: boolean, persist = false) =>
    dispatcher.dispatch({ type: 'TOGGLE_FEATURE_FLAG', name, enabled, persist });
  beforeEach(async () => {
    // The database outlives a single test, so the saved record is emptied before the next one.
    await set('features', undefined);
    // A fresh dispatcher keeps these actions away from the shared store and from the stores of
    // other tests.
    dispatcher = new ActionDispatcher();
    features = new FeaturesStore(dispatcher);
    changes = 0;
    features.on('CHANGE', () => changes++);
  });

  it('lets the service switch every flag of its own that is not final', () => {
    // With no list received, getAll throws instead of passing off an empty record as the flags.
    expect(() => features.getAll()).toThrow('before Store bootstraped');
    start(
      { name: 'FEATURE_FLAG_VIDEO', active: false, final: true },
      { name: 'FEATURE_FLAG_NEW_HOLD_MUSIC', active: true, final: true },
      { name: 'FEATURE_FLAG_MODERATOR_CONTROLS', active: true },
      { name: 'FEATURE_FLAG_SHOW_TIMER', active: true },
    );
    // The number 4711 belongs to no flag and must leave no trace. Video stays off because it is
    // final, the moderator controls go off because they are not granted, and the timer stays on
    // because the service doesn't rule it.
    const granted = [{ type: 25 }, { type: 97, param: '720' }, { type: 11 }, { type: 4711 }];
    dispatcher.dispatch({ type: 'RECEIVE_FEATURES', features: granted });
    const active = () => Object.keys(features.getActive()).sort();
    expect(active()).toEqual([
      'FEATURE_FLAG_NEW_HOLD_MUSIC',
      'FEATURE_FLAG_RECORDING',
      'FEATURE_FLAG_SHOW_TIMER',
      'FEATURE_FLAG_VIDEO_RESOLUTION',
    ]);
    expect([
      features.getParam('FEATURE_FLAG_VIDEO_RESOLUTION'),
      features.getParam('FEATURE_FLAG_RECORDING'),
      features.loaded(),
    ]).toEqual([720, Number.NaN, true]);
    // Signing out takes back the granted flags with their parameters; the final flag and the one
    // outside the service's list stay on.
    dispatcher.dispatch({ type: 'ACCOUNT_SIGN_OUT' } as never);
    expect([active(), features.loaded(), features.getParam('FEATURE_FLAG_VIDEO_RESOLUTION')]).toEqual([
      ['FEATURE_FLAG_NEW_HOLD_MUSIC', 'FEATURE_FLAG_SHOW_TIMER'],
      false,
      Number.NaN,
    ]);
    expect(() => features.enabled('FEATURE_FLAG_DEVELOPER')).toThrow('invalid key: FEATURE_FLAG_DEVELOPER');
  });

  it('says that the first list failed, so that nobody waits for it', () => {
    const events: unknown[] = [];
    features.on('ERROR', () => events.push('ERROR')).on('LOAD_ERROR_EVENT', (error) => events.push(error));
    dispatcher.dispatch({ type: 'RECEIVE_FEATURES_ERROR', error: 'down' });
    // Even an empty list counts as loaded, so the second failure raises ERROR alone.
    dispatcher.dispatch({ type: 'RECEIVE_FEATURES', features: [] });
    dispatcher.dispatch({ type: 'RECEIVE_FEATURES_ERROR', error: 'down' });
    expect(events).toEqual(['ERROR', 'down', 'ERROR']);
  });

  it('keeps what a person chose, also when two choices follow each other at once', async () => {
    start({ name: 'FEATURE_FLAG_PUSH2TALK', active: true }, { name: 'FEATURE_FLAG_POLL', active: false });
    // The start-up list has already raised a CHANGE, which should not be counted.
    changes = 0;
    // The flag is on already, so the choice is saved without a CHANGE.
    toggle('FEATURE_FLAG_PUSH2TALK', true, true);
    expect(changes).toBe(0);
    toggle('FEATURE_FLAG_PUSH2TALK', undefined, true);
    toggle('FEATURE_FLAG_POLL', true, true);
    // Not persisted: the poll goes off in the store while its saved value stays true. With the two
    // toggles before it, this makes three changes.
    toggle('FEATURE_FLAG_POLL');
    expect([
      changes,
      features.enabled('FEATURE_FLAG_PUSH2TALK'),
      features.enabled('FEATURE_FLAG_POLL'),
    ]).toEqual([3, false, false]);
    // The toggle doesn't hand out the promise of its write, so the test asks until both choices
    // have arrived. Had the two writes overlapped, one choice could be lost.
    await vi.waitFor(async () =>
      expect(await get('features')).toEqual({ FEATURE_FLAG_PUSH2TALK: false, FEATURE_FLAG_POLL: true }),
    );
  });

  it('lays saved choices over the flags, and tells once of an old one that is an in-call view now', async () => {
    await set('features', {
      FEATURE_FLAG_POLL: true,
      FEATURE_FLAG_GONE: true,
      FEATURE_FLAG_GALLERY_MODE: false,
    });
    // Sent through the shared dispatcher, because loadSavedFeatures lays the overrides over the
    // shared store.
    Dispatcher.dispatch({
      type: 'RECEIVE_FEATURE_FLAGS',
      featureFlags: [{ name: 'FEATURE_FLAG_POLL', active: false, final: true }],
    });
    // The old gallery flag was saved as false, which stands for "tiles-bottom". The first load
    // deletes it, so the second has no view to tell.
    expect(await FeatureActions.loadSavedFeatures()).toBe('tiles-bottom');
    expect(await FeatureActions.loadSavedFeatures()).toBeUndefined();
    // The saved choice wins although the flag is final, and the flag that no longer exists is not
    // added.
    expect(Features.getAll()).toEqual({
      FEATURE_FLAG_POLL: { name: 'FEATURE_FLAG_POLL', active: true, final: true },
    });
    // The override of the vanished flag stays in the database; only the old gallery flag is
    // removed.
    expect(await get('features')).toEqual({ FEATURE_FLAG_POLL: true, FEATURE_FLAG_GONE: true });
  });
});

describe('applyDefaultFeatureFlags', () => {
  const apply = (
    query = '',
    platform: Partial<Record<'isMobileOrTablet' | 'supportsVideo', boolean>> = {},
  ) => {
    const { searchParams } = new URL(`https://app.example/?${query}`);
    // URLSearchParams answers null for a missing key, which is turned into undefined here.
    vi.spyOn(RequestHelper, 'getQueryStringValue').mockImplementation(
      (key) => searchParams.get(key) ?? undefined,
    );
    vi.spyOn(Platform, 'isMobileOrTablet').mockReturnValue(platform.isMobileOrTablet ?? false);
    vi.spyOn(Platform, 'supportsVideo').mockReturnValue(platform.supportsVideo ?? true);
    // Keeps debug logging off, which would otherwise be one more active flag in the counts below.
    vi.spyOn(Platform, 'isProductionMode').mockReturnValue(true);
    applyDefaultFeatureFlags();
    // The shared store keeps its flags from one call to the next, but each call rewrites every
    // entry of the start-up list, so the second result doesn't depend on the first.
    const flags = Features.getAll();
    const pick = (test: 'active' | 'final') =>
      FEATURE_FLAGS.filter((name) => flags[name]?.[test]).map((name) => name.replace('FEATURE_FLAG_', ''));
    return { flags, active: pick('active'), final: pick('final') };
  };

  it('gives every flag but three a first value, by platform and address', () => {
    const usual = apply();
    // The 25 active flags are the 24 of the default set and SWITCH_VIDEO_CALL, which is on outside
    // the strip layout.
    expect([Object.keys(usual.flags).length, usual.active.length]).toEqual([119, 25]);
    expect(usual.final).toEqual(['RECORDER_MODE']);
    // The value of tracklastn is 1 and not "true", so MATCH_LAST_N must be missing from the active
    // flags below.
    const strip = apply('layout=strip&observer=true&tracklastn=1', {
      isMobileOrTablet: true,
      supportsVideo: false,
    });
    expect(strip.active.filter((name) => !usual.active.includes(name))).toEqual([
      'STRIP_MODE',
      'HIDE_HEADER_SECTION',
      'HIDE_EXTRA_TILE_CONTROLS',
      'LIMIT_RES_TO_180',
      'OBSERVER_MODE',
    ]);
    expect(usual.active.filter((name) => !strip.active.includes(name))).toEqual(['SWITCH_VIDEO_CALL']);
    expect(strip.final.sort()).toEqual([
      'FULLSCREEN_POPOUT',
      'MULTI_CAMERA',
      'POPOUT',
      'RECORDER_MODE',
      'SWITCH_VIDEO_CALL',
      'VIDEO',
    ]);
  });
});
