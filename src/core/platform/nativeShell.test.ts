/*
 * Tests the mutex and the shell wrapper's permission requests, deep links and status bar. Each
 * shell stands on a fake page with only the plugins its test needs, and a shared mock takes the
 * error reporter's place. Timers are faked, so waits of seconds pass at once; after each test the
 * real ones return and the mock is cleared, which keeps the counts of reports apart.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { fakePage } from './fakePage';
import { Mutex, NativeShell, type PermissionStatus } from './index';

/**
 * Reads the report mock only when called, so it may stand above its declaration.
 */
const shellWith = (plugins: object, platformId = 'android') =>
  new NativeShell(fakePage('https://app.example/', { phoneShell: { platformId, plugins } }), report);
const report = vi.fn();
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  report.mockClear();
});

describe('Mutex', () => {
  it('runs one after the other, also after a failure', async () => {
    const mutex = new Mutex();
    const log: string[] = [];
    const step = (name: string, ms: number) =>
      mutex.run(async () => {
        log.push(`${name} starts`);
        // Each step moves the fake clock itself. If steps could overlap, "b starts" would be
        // logged before "a ends".
        await vi.advanceTimersByTimeAsync(ms);
        log.push(`${name} ends`);
        if (name === 'a') throw new Error('a failed');
        return name;
      });
    const outcomes = await Promise.allSettled([step('a', 30), step('b', 10), step('c', 1)]);
    expect(log).toEqual(['a starts', 'a ends', 'b starts', 'b ends', 'c starts', 'c ends']);
    expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'fulfilled']);
  });
});

describe('requestPermissions', () => {
  function diagnostic(status: PermissionStatus, answer: PermissionStatus) {
    const log: string[] = [];
    const plugin = {
      status: async (device: string) => {
        log.push(`status ${device}`);
        return status;
      },
      request: async (device: string) => {
        log.push(`request ${device}`);
        return answer;
      },
      // 30 is the lowest level at which a final denial is tried once more; with 29 the log would
      // hold no requests.
      osVersion: async () => ({ apiLevel: 30 }),
    };
    return { log, shell: shellWith({ diagnostic: plugin }) };
  }
  const both = ['status microphone', 'status camera'];

  it('asks for nothing that is granted', async () => {
    // A needless request would be answered with a denial, so it would make the call fail as well
    // as show in the log.
    const { log, shell } = diagnostic('granted', 'denied_always');
    await shell.requestPermissions(true, true);
    expect(log).toEqual(both);
  });

  it('names what was refused, and never asks again for what was refused for good', async () => {
    const { log, shell } = diagnostic('denied_always', 'denied_always');
    const refused = { name: 'PermissionDeniedError', message: 'Permissions denied: Microphone, Camera' };
    // Both calls start before either has ended. The second waits at the mutex and then finds both
    // devices refused for good, so it adds only the two status lines to the log.
    const asked = [shell.requestPermissions(true, true), shell.requestPermissions(true, true)];
    const reasons = (await Promise.allSettled(asked)).map((it) => (it as PromiseRejectedResult).reason);
    expect(reasons).toEqual([expect.objectContaining(refused), expect.objectContaining(refused)]);
    expect(log).toEqual([
      'status microphone',
      'request microphone',
      'status camera',
      'request camera',
      ...both,
    ]);
  });

  it('asks again for what the phone once failed to say', async () => {
    // Fails once, then answers. The second request can succeed only if the failure was not kept as
    // the API level and the version is asked for again.
    const osVersion = vi.fn(async () => ({ apiLevel: 30 })).mockRejectedValueOnce(new Error('not ready'));
    const plugin = { status: async () => 'denied_always', request: async () => 'granted', osVersion };
    const shell = shellWith({ diagnostic: plugin });
    await expect(shell.requestPermissions(true)).rejects.toThrow('not ready');
    await shell.requestPermissions(true);
  });

  it('does nothing outside the shell', async () => {
    // This page has no phone shell, so the test passes if the promise resolves.
    await new NativeShell(fakePage(), report).requestPermissions(true, true);
  });
});

describe('onDeepLink', () => {
  // Here start always fails, so each row also shows that the read goes on regardless.
  const links = (latest: () => Promise<object>) => ({
    deepLinks: { start: () => Promise.reject(new Error('started before')), track: async () => {}, latest },
  });
  const service = {
    isServiceLink: true,
    canonicalUrl: 'https://a.example/x',
    otherLink: 'https://b.example/',
  };

  // A row holds its name, the plugin's answer, the expected address and the number of reports. "x"
  // is no absolute address, so parsing it fails and is reported once; the answer after 2500 ms
  // misses the limit of 2000 ms and counts as a timeout.
  it.each([
    ['a link of the link service', async () => service, 'https://a.example/x', 0],
    ['any other link', async () => ({ ...service, isServiceLink: false }), 'https://b.example/', 0],
    ['none', async () => ({ isServiceLink: false }), undefined, 0],
    ['no address', async () => ({ isServiceLink: false, otherLink: 'x' }), undefined, 1],
    [
      'an answer after 2.5 s',
      async () => new Promise<object>((done) => setTimeout(done, 2500, service)),
      undefined,
      1,
    ],
  ])('%s', async (_name, latest, href, reports) => {
    const link = shellWith(links(latest)).onDeepLink();
    // Runs whatever timers are left before the reports are counted. The rows that expect 0 thus
    // also prove that the timeout was cleared.
    await vi.runAllTimersAsync();
    expect([(await link)?.href, report.mock.calls.length]).toEqual([href, reports]);
  });
});

it('sets only what is asked for of the status bar', () => {
  const statusBar = { overlay: vi.fn(), background: vi.fn(), content: vi.fn() };
  // The value is false on purpose: it must still set both colour and content, while the absent
  // overlay must lead to no call.
  shellWith({ statusBar }).setStatusBarStyle({ light: false });
  expect([
    statusBar.overlay.mock.calls,
    statusBar.background.mock.calls,
    statusBar.content.mock.calls,
  ]).toEqual([[], [['#ffffff']], [['default']]]);
});
