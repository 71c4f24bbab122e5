/**
 * Reads a user-agent text into browser, system, device kind, layout engine and grade.
 * `readUserAgent` runs two tables through `find`, where the first matching row wins, and derives
 * the rest from the ids found. Order therefore matters: Edge, Opera and Samsung Internet also name
 * Chrome in their texts, so they have to stand before it.
 */
const BROWSERS = [
  ['opera', 'Opera', /(?:OPR|OPiOS|OPT|Opera)\/([\d.]+)/],
  ['samsung', 'Samsung Internet', /SamsungBrowser\/([\d.]+)/],
  ['msedge', 'Microsoft Edge', /Edg(?:e|A|iOS)?\/([\d.]+)/],
  ['msie', 'Internet Explorer', /(?:MSIE |Trident.*rv:)([\d.]+)/],
  ['firefox', 'Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['chromium', 'Chromium', /Chromium\/([\d.]+)/],
  ['chrome', 'Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  ['safari', 'Safari', /Version\/([\d.]+).* Safari\//],
] as const;

/**
 * Android texts also say `Linux`, and Windows Phone ones can name Android, so the narrower rows
 * come first. The version group is mostly optional: a system may be known without its version.
 */
const SYSTEMS = [
  ['windowsphone', 'Windows Phone', /Windows Phone(?: OS)? ([\d.]+)/],
  ['ios', 'iOS', /(?:iPhone|iPad|iPod)(?:.*? OS ([\d_]+))?/],
  ['mac', 'OS X', /Macintosh(?:.*?Mac OS X ([\d._]+))?/],
  ['android', 'Android', /Android(?: ([\d.]+))?/],
  ['windows', 'Windows', /Windows(?: NT ([\d.]+))?/],
  ['chromeos', 'Chrome OS', /CrOS \S+ ([\d.]+)/],
  ['blackberry', 'BlackBerry OS', /(?:BlackBerry|BB10)(?:.*?Version\/([\d.]+))?/],
  ['linux', 'Linux', /Linux/],
] as const;

/** The oldest version of each browser that gets grade "a". */
const GRADE_A: Partial<Record<BrowserId, number>> = {
  chrome: 81,
  chromium: 81,
  msedge: 81,
  firefox: 78,
  safari: 14,
  opera: 68,
  samsung: 13,
};

type BrowserId = (typeof BROWSERS)[number][0];
type SystemId = (typeof SYSTEMS)[number][0];

/** What a user-agent text says. */
export interface UserAgent {
  browser: BrowserId | null;
  browserName: string;
  browserVersion: string;
  system: SystemId | null;
  systemName: string;
  systemVersion: string | null;
  mobile: boolean;
  tablet: boolean;
  layout: 'webkit' | 'blink' | 'gecko' | null;
  /** "a" supported, "c" too old, "x" unknown. */
  grade: 'a' | 'c' | 'x';
}

function find<Id extends string>(table: readonly (readonly [Id, string, RegExp])[], text: string) {
  for (const [id, name, pattern] of table) {
    const match = pattern.exec(text);
    // Apple writes `10_15_7`, which becomes `10.15.7`; a group that took no part gives an empty
    // version.
    if (match) return { id, name, version: match[1]?.replaceAll('_', '.') ?? '' };
  }
  return { id: null, name: '', version: '' };
}

function layoutOf(text: string, browser: BrowserId | null, system: SystemId | null): UserAgent['layout'] {
  if (browser === 'msie' || browser === 'msedge') return null;
  // Asked before WebKit, because Chrome's text names `AppleWebKit` too.
  if (system !== 'ios' && /Chrom(?:e|ium)\//.test(text)) return 'blink';
  if (/AppleWebKit/i.test(text)) return 'webkit';
  // The slash matters: many other browsers say `like Gecko`, but Firefox says `Gecko/20100101`.
  return /Gecko\//.test(text) ? 'gecko' : null;
}

export function readUserAgent(text: string): UserAgent {
  const browser = find(BROWSERS, text);
  const system = find(SYSTEMS, text);
  // Android phones say `Mobile` and tablets leave it out. An iPad that sends a Mac's text isn't
  // recognised here.
  const tablet = /iPad|Tablet/.test(text) || (system.id === 'android' && !/Mobile/.test(text));
  const phone = system.id === 'windowsphone' || system.id === 'blackberry';
  // Internet Explorer has no entry and so gets "c" at any version. Chrome 80 is under 81 and gets
  // "c" too, Chrome 130 gets "a".
  const newest = browser.id ? GRADE_A[browser.id] : undefined;
  return {
    browser: browser.id,
    browserName: browser.name,
    browserVersion: browser.version,
    system: system.id,
    systemName: system.name,
    systemVersion: system.version || null,
    tablet,
    mobile: !tablet && (phone || /iPhone|iPod|Mobile/.test(text)),
    layout: layoutOf(text, browser.id, system.id),
    grade: !browser.id ? 'x' : newest && Number.parseFloat(browser.version) >= newest ? 'a' : 'c',
  };
}
