/*
 * Checks the invitation text that is copied to the clipboard, whole or by its ending. The texts
 * come from the real English locale file, so a changed wording there shows up here as well. Flags
 * are set through the shared store before each test, because the text depends on them.
 */
import { beforeEach, expect, it } from 'vitest';
import { applyDefaultFeatureFlags, FeatureServerActions } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import texts from '@/locales/en/app/dashboard.json';
import { formatCallInfoClipboardText } from './callInfo';

/**
 * A small translator: it fills each {name} from the values and leaves nothing where a value is
 * missing. An unknown text id fails at replace.
 */
const say = (id: string, values: Readonly<Record<string, string | undefined>> = {}) =>
  (texts as Record<string, string>)[id]!.replace(/\{(\w+)\}/g, (_, key: string) => values[key] ?? '');

/**
 * The second number has no rate, which is why its line in the expected text ends with a space.
 */
const numbers = [
  {
    formatted_location_and_country: 'Berlin, Germany',
    international_format: '+49 30 5550166',
    third_party_rate: '1 ct',
  },
  { formatted_location_and_country: 'Boston, USA', international_format: '+1 617 5550112' },
];
const test = RequestHelper.getFullUrl('/system/test');

beforeEach(() => {
  // The defaults come first and the two flags are switched off after them, since the later list
  // wins.
  applyDefaultFeatureFlags();
  const off = ['FEATURE_FLAG_FULL_DIALIN_LIST', 'FEATURE_FLAG_SIPGW'] as const;
  FeatureServerActions.receiveFeatureFlags(off.map((name) => ({ name, active: false })));
});

it('tells everything by which people can join', () => {
  // The one-tap line takes the first number and the access code without its space: "482 119"
  // becomes 482119.
  expect(
    formatCallInfoClipboardText(say, numbers, '482 119', 'https://x.example/conf/call/482119', '77'),
  ).toBe(
    `Join online meeting:
https://x.example/conf/call/482119

One tap mobile:
+49 30 5550166,,482119#

Dial-in using your phone:
Berlin, Germany: +49 30 5550166 1 ct
Boston, USA: +1 617 5550112 

Access code: 482 119
Shared passcode: 77

Connection Test:
${test}`,
  );
});

it('leaves out what there is none of, and names a show by its key', () => {
  const show = { name: 'Night Talk', original_key: 'night' };
  // With a show, its name is the heading and its key the ID, and the access code "1" doesn't
  // appear. An empty list of numbers removes both phone sections.
  expect(formatCallInfoClipboardText(say, [], '1', 'https://x.example/show', null, show)).toBe(
    `Night Talk\n\nView online:\nhttps://x.example/show\n\nShow ID: night\n\nConnection Test:\n${test}`,
  );
});

it.each([
  [null, false],
  ['482119@sip.example', true],
])('names room systems an address only where there is one: %s', (address, isNamed) => {
  // The flag is on in both cases, so the address alone decides whether the section appears.
  FeatureServerActions.receiveFeatureFlags([{ name: 'FEATURE_FLAG_SIPGW', active: true }]);
  const text = formatCallInfoClipboardText(say, [], '1', 'https://x.example/1', null, null, null, address);
  expect(text.endsWith(`Join with a SIP device:\n${address}`)).toBe(isNamed);
  expect(text.includes('SIP')).toBe(isNamed);
});
