import { findProgram } from './findProgram.mjs';
import { installSystemPackages } from './systemPackages.mjs';

/** Lets it run with a pretended camera and microphone, and with sound that nobody has to click for. */
export const PRETENDED_DEVICES = {
  'media.navigator.streams.fake': true,
  'media.navigator.permission.disabled': true,
  'media.autoplay.default': 0,
};

/** The browser named by FIREFOX, or the first one on the PATH. */
export const findFirefox = () => findProgram(['firefox-esr', 'firefox'], process.env.FIREFOX);

/** Installs it for the browser tests, where that is possible without asking anybody. */
export function installFirefox() {
  if (findFirefox()) return;
  installSystemPackages('firefox-esr');
  if (!findFirefox()) console.log('There is no Firefox here: the browser tests run in Chromium alone.');
}
