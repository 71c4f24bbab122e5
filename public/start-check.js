/* Says what to do when the client can't start here: the browser is too old, or its files didn't arrive. */
(function () {
  var ANYWAY = 'START_ANYWAY';
  var TEXTS = {
    en: {
      old: 'Your browser is outdated',
      update: 'Please update it, or open this page in a current version of Chrome, Edge, Firefox or Safari.',
      updateIos: 'Please update your device: open Settings, go to General, then Software Update.',
      anyway: 'Continue anyway',
      failed: 'This page could not be loaded.',
      check: 'Please check your internet connection.',
      again: 'Try again'
    },
    es: {
      old: 'Su navegador está desactualizado',
      update: 'Actualícelo o abra esta página en una versión actual de Chrome, Edge, Firefox o Safari.',
      updateIos: 'Actualice su dispositivo: abra Ajustes, General y Actualización de software.',
      anyway: 'Continuar de todos modos',
      failed: 'No se pudo cargar esta página.',
      check: 'Compruebe su conexión a Internet.',
      again: 'Intentar de nuevo'
    },
    fr: {
      old: 'Votre navigateur est obsolète',
      update: 'Mettez-le à jour ou ouvrez cette page dans une version actuelle de Chrome, Edge, Firefox ou Safari.',
      updateIos: 'Mettez votre appareil à jour : ouvrez Réglages, Général, puis Mise à jour logicielle.',
      anyway: 'Continuer quand même',
      failed: 'Cette page n’a pas pu être chargée.',
      check: 'Vérifiez votre connexion Internet.',
      again: 'Réessayer'
    },
    de: {
      old: 'Ihr Browser ist veraltet',
      update: 'Bitte aktualisieren Sie ihn oder öffnen Sie diese Seite in einer aktuellen Version von Chrome, Edge, Firefox oder Safari.',
      updateIos: 'Bitte aktualisieren Sie Ihr Gerät: Einstellungen, Allgemein, Softwareupdate.',
      anyway: 'Trotzdem fortfahren',
      failed: 'Diese Seite konnte nicht geladen werden.',
      check: 'Bitte prüfen Sie Ihre Internetverbindung.',
      again: 'Erneut versuchen'
    }
  };
  var language = String(navigator.language || navigator.userLanguage || 'en').slice(0, 2);
  var texts = TEXTS[language] || TEXTS.en;

  /* Whether the client's code can run at all. */
  function runs() {
    return 'noModule' in document.createElement('script') && Boolean(Object.hasOwn && window.structuredClone);
  }

  /* Whether it also looks and works as it should. */
  function isCurrent() {
    return (
      runs() &&
      Boolean(URL.canParse && [].toSorted) &&
      CSS.supports('color', 'light-dark(red, red)') &&
      CSS.supports('color', 'oklch(from red l c h)')
    );
  }

  function wantsAnyway() {
    try {
      return sessionStorage.getItem(ANYWAY) === 'true';
    } catch (error) {
      return false;
    }
  }

  function add(parent, name, text, styles) {
    var element = document.createElement(name);
    element.appendChild(document.createTextNode(text));
    for (var key in styles) element.style[key] = styles[key];
    parent.appendChild(element);
    return element;
  }

  function say(heading, text, button, press) {
    var preloader = document.getElementById('preloader');
    var app = document.getElementById('app');
    var main = document.createElement('main');
    var styles = { maxWidth: '480px', margin: '20vh auto 0', padding: '0 16px', font: '16px/1.5 sans-serif' };
    var look = { font: 'inherit', padding: '8px 16px', border: '1px solid #888', borderRadius: '6px', color: '#fff', background: '#222' };
    for (var key in styles) main.style[key] = styles[key];
    add(main, 'h1', heading, { margin: '0 0 16px', font: 'bold 32px/1.25 sans-serif' });
    add(main, 'p', text, { margin: '0 0 24px' });
    if (button) add(main, 'button', button, look).onclick = press;
    document.body.appendChild(main);
    if (preloader) preloader.parentNode.removeChild(preloader);
    // Without its place the client doesn't start.
    if (app) app.parentNode.removeChild(app);
  }

  function fetchEarly(rel, href, as) {
    var link = document.createElement('link');
    link.rel = rel;
    if (as) link.as = as;
    link.crossOrigin = 'anonymous';
    link.href = href;
    document.head.appendChild(link);
  }

  function reload() {
    location.reload();
  }

  if (!isCurrent() && !(runs() && wantsAnyway())) {
    var isIos = /iP(hone|ad|od)/.test(navigator.userAgent);
    say(texts.old, isIos ? texts.updateIos : texts.update, runs() && texts.anyway, function () {
      try {
        sessionStorage.setItem(ANYWAY, 'true');
      } catch (error) {}
      reload();
    });
    return;
  }

  /*
   * What the client asks first can come while its code is still on the way. In a frame it waits: there the browser
   * may still keep the cookies back, and the answers would be a stranger's.
   */
  var check = document.querySelector('script[data-asks]');
  if (check && window.self === window.top) {
    var zone = Intl.DateTimeFormat().resolvedOptions().timeZone;
    var asks = check.getAttribute('data-asks').split(' ');
    asks.push('/conf/timezone?timezone=' + encodeURIComponent(zone));
    asks.forEach(function (path) {
      fetchEarly('preload', path, 'fetch');
    });
  }
  function read(name) {
    var meta = document.querySelector('meta[name="' + name + '"]');
    return (meta && meta.getAttribute('content')) || '';
  }
  function isInvited() {
    try {
      return sessionStorage.getItem('SESSION_KEY_JOIN_TOKEN') !== null;
    } catch (error) {
      return false;
    }
  }

  /* Which meeting it is. Keys in the address, or of an invitation, are the client's own business. */
  var call = /^\/conf\/call\/(\d+)$/.exec(location.pathname);
  var token = read('csrf-token');
  if (check && call && token && !location.search && window.self === window.top && !isInvited()) {
    var path = '/conf/fetch/' + call[1] + '?access_code=true';
    var headers = { Accept: 'application/json', 'X-CSRF-Token': token };
    window.earlyAnswer = { path: path, token: token, response: fetch(path, { headers: headers }) };
    /* The client says what is wrong when it reads the answer. */
    window.earlyAnswer.response.catch(function () {});
  }

  /*
   * The first place whose pattern fits the address, with the files of its screens: the build names them. Guests of a meeting see the door
   * first, which has a place of its own: the room comes while they type.
   */
  var places = [];
  var isGuest = window.earlyAnswer && !read('signed-in');
  var place = places.filter(function (one) {
    return new RegExp(one[0]).test(isGuest ? 'guest' : location.pathname);
  })[0];
  if (place) {
    if (place[2] && (place[3] || read('signed-in')))
      fetchEarly('preload', place[2].replace('$1', new RegExp(place[0]).exec(location.pathname)[1]), 'fetch');
    place[1].split(' ').forEach(function (file) {
      fetchEarly(/css$/.test(file) ? 'stylesheet' : 'modulepreload', '/assets/' + file);
    });
  }

  document.addEventListener(
    'error',
    function (event) {
      var target = event.target;
      var isClient = target && target.tagName === 'SCRIPT' && target.type === 'module';
      // Whoever develops reads the build's own word for it.
      if (isClient && document.getElementById('preloader') && window.rails_env !== 'development')
        say(texts.failed, texts.check, texts.again, reload);
    },
    true
  );
})();
