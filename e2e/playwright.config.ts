import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { defineConfig, type Project } from '@playwright/test';
import { findHeadlessShell, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { PRETENDED_DEVICES as FIREFOX_DEVICES, findFirefox } from '../scripts/firefox.mjs';

/** The roads that matter most are walked in a second browser too. */
const inFirefox: Project = {
  name: 'firefox',
  grep: /@firefox/,
  use: {
    browserName: 'firefox',
    channel: 'moz-firefox',
    // it takes a style in the page, which the page's own policy forbids there
    screenshot: 'off',
    launchOptions: {
      executablePath: fileURLToPath(new URL('firefox.mjs', import.meta.url)),
      firefoxUserPrefs: FIREFOX_DEVICES,
    },
  },
};

export default defineConfig({
  testDir: '.',
  // One folder per port: several people can test in one work tree.
  outputDir: `../test-results/${process.env.PORT ?? 'all'}`,
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // People with cameras take about two processors a test.
  workers: Math.max(1, Math.min(3, Math.floor(availableParallelism() / 2))),
  // Generous, since a test that passes never waits for them; machines that do much else at a time need them.
  timeout: 240_000,
  expect: { timeout: 30_000 },
  // A second and third try keep a busy machine from stopping a landing; the report names what needed one.
  retries: process.env.CI ? 2 : 0,
  reporter: 'list',
  use: {
    viewport: { width: 1440, height: 900 },
    screenshot: 'only-on-failure',
    // A trace films every page all the time, which costs more than the tests.
    trace: 'on-first-retry',
    // A button that isn't there fails in two minutes, not when the whole test runs out of time.
    actionTimeout: 120_000,
  },
  projects: [
    {
      name: 'chromium',
      use: {
        launchOptions: {
          executablePath: findHeadlessShell(),
          ignoreDefaultArgs: ['--hide-scrollbars'],
          args: [
            ...PRETENDED_DEVICES,
            '--disable-background-networking',
            '--disable-component-update',
            '--disable-quic',
            '--disable-sync',
          ],
        },
      },
    },
    ...(findFirefox() ? [inFirefox] : []),
  ],
});
