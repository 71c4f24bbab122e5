import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { giveUp } from './setup.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Lets it run with a pretended camera and microphone, and with sound that nobody has to click for. */
export const PRETENDED_DEVICES = [
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
  '--autoplay-policy=no-user-gesture-required',
];

/** The browser named by CHROMIUM, or the first one on the PATH. */
export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const paths = [
    process.env.CHROMIUM ?? '',
    ...NAMES.flatMap((name) => folders.map((folder) => join(folder, name))),
  ];
  return paths.find((path) => {
    try {
      accessSync(path, constants.X_OK);
      return path !== '';
    } catch {
      return false;
    }
  });
}

/** Installs Chromium where that is possible without asking anybody. */
export function installChromium() {
  if (findChromium()) return;
  const apt = (...args) =>
    spawnSync('apt-get', args, {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    }).status === 0;
  if (process.getuid?.() === 0) {
    console.log('Installing Chromium for the browser tests…');
    if (
      apt('update') &&
      apt('install', '-y', '--no-install-recommends', 'chromium', 'fonts-liberation') &&
      findChromium()
    )
      return;
  }
  giveUp(
    'The browser tests need Chromium, and there is none on the PATH.',
    'On Debian or Ubuntu: sudo apt-get install chromium. Elsewhere install Chromium or Chrome,',
    'and name it if it is not on the PATH: CHROMIUM=/path/to/chrome npm test',
  );
}
