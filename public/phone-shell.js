/*
 * A phone shell that only pretends, for whoever develops or tests the phone app's client in a browser: "/phone".
 * In the app, the shell's own script and its settings take this file's place.
 *
 *   /phone?ready=7000        the shell is ready only after seven seconds; "never": when phoneShell.start() says so
 *   /phone?link=/login       the app was opened by a link to that place
 *   phoneShell.wake('/conf') the app comes back, by a link or without one
 */
(() => {
  const asked = new URLSearchParams(location.search);
  const tell = (event) => document.dispatchEvent(new Event(event));
  const later = async (answer) => answer;
  const nothing = () => undefined;
  let link = asked.get('link');
  if (link) {
    // A link opens the app once: when the page is loaded anew, nobody has pressed it.
    asked.delete('link');
    history.replaceState(history.state, '', `${location.pathname}${asked.size ? `?${asked}` : ''}${location.hash}`);
  }

  window.apiUrl = location.origin;

  const plugins = {
    device: { platform: 'Browser', version: '1' },
    appVersion: { versionNumber: () => later('1.0.0'), packageName: () => later('example.velmora.pretended') },
    inAppBrowser: { open: window.open.bind(window) },
    statusBar: { overlay: nothing, background: nothing, content: nothing, hide: nothing, show: nothing },
    keyboard: { hide: () => document.activeElement?.blur(), show: nothing },
    diagnostic: {
      status: () => later('granted'),
      request: () => later('granted'),
      osVersion: () => later({ apiLevel: 34 }),
      openSettings: (page) => console.info(`The phone would open its settings: ${page}`),
    },
    backgroundMode: { enable: nothing, disable: nothing, isScreenOff: () => later(false) },
    notification: { schedule: (notice) => console.info('The phone would show', notice), cancel: nothing },
    keepAwake: { on: nothing, off: nothing },
    gestures: { allowNavigation: nothing },
    cookies: { flush: nothing },
    audioRoute: { currentMode: () => later('speaker') },
    deepLinks: {
      start: later,
      latest: async () => ({
        isServiceLink: false,
        otherLink: link ? new URL(link, location.origin).href : undefined,
      }),
      // Changing this makes the plugin forget the link that it knew.
      track: async () => {
        link = null;
      },
    },
    ombrixHelper: { setBackgroundColor: nothing, hideKeyboardAccessoryBar: nothing },
  };

  window.phoneShell = {
    platformId: /iP(hone|ad|od)/.test(navigator.userAgent) ? 'ios' : 'android',
    plugins,
    isReady: false,
    start() {
      window.phoneShell.isReady = true;
      tell('phoneshellready');
    },
    wake(to) {
      link = to;
      tell('phoneshellresume');
    },
  };
  const ready = asked.get('ready') ?? 50;
  if (ready !== 'never') setTimeout(window.phoneShell.start, Number(ready));
})();
