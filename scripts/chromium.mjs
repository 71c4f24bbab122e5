import { findProgram } from './findProgram.mjs';
import { giveUp } from './setup.mjs';
import { installSystemPackages } from './systemPackages.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const SHELL_NAMES = ['chromium-headless-shell', 'chrome-headless-shell'];

/** Lets it run with a pretended camera and microphone, and with sound that nobody has to click for. */
export const PRETENDED_DEVICES = [
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
  '--autoplay-policy=no-user-gesture-required',
];

/** The browser named by CHROMIUM, or the first one on the PATH. */
export const findChromium = () => findProgram(NAMES, process.env.CHROMIUM);

/**
 * The same browser without its own windows: a whole Chromium draws pages of its own in each of them. It can't ask people
 * for a permission, nor show them notices of the system. Where there is none, a whole Chromium does the same work.
 */
export const findHeadlessShell = () => (!process.env.CHROMIUM && findProgram(SHELL_NAMES)) || findChromium();

/** Installs what the browser tests need, where that is possible without asking anybody. */
export function installChromium() {
  if (process.env.CHROMIUM && findChromium()) return;
  if (!findChromium()) installSystemPackages('chromium', 'fonts-liberation');
  // Debian alone has it.
  if (!findProgram(SHELL_NAMES)) installSystemPackages('chromium-headless-shell');
  if (findChromium()) return;
  giveUp(
    'The browser tests need Chromium, and there is none on the PATH.',
    'On Debian or Ubuntu: sudo apt-get install chromium. Elsewhere install Chromium or Chrome,',
    'and name it if it is not on the PATH: CHROMIUM=/path/to/chrome npm test',
  );
}
