/*
 * Exercises the validation rules through their common index, mostly as tables of input and
 * expected answer. An accepted input gives undefined or the normalised text, a refused one a
 * message id or a list of them. The first group covers form fields, passwords, meeting security,
 * links and emojis; the second covers names as other people see them. The cases share no state, so
 * their order is free.
 */
import { describe, expect, it } from 'vitest';
import {
  getReactionEmoji,
  hasOnlyEmojis,
  isValidEmail,
  linkAddress,
  plainLine,
  replaceEmoji,
  sanitizePin,
  validateCompanyName,
  validateEmail,
  validateEmailBasic,
  validateName,
  validatePasscode,
  validatePassword,
  validateSecurity,
  validateUsername,
  validateWebsiteURL,
} from './index';

const none = undefined;

// The results are computed while the table is built, before a case runs, so a validator that
// throws stops the whole file from being collected instead of failing one row. Lengths sit one
// past the limit: 321 letters against 320, 33 digits against 32.
describe('what people enter', () => {
  it.each([
    ['a comma passes the form alone', isValidEmail('a,b@host.example'), true],
    ['a comma', validateEmail('a,b@host.example'), 'validations.users.email_invalid'],
    ['a public address', validateEmail('a@b', true), 'validations.users.public_email_invalid'],
    ['blanks for an address', validateEmail('  '), 'validations.users.email_blank'],
    ['a blank in an address', validateEmailBasic('a b@host.example'), false],
    ['no address', validateEmailBasic(''), true],
    ['signs and sub-domains', validateEmail("o'neil+x@mail.host.example"), none],
    ['a long name', validateName('a'.repeat(321)), 'validations.users.name_too_long'],
    ['a name of blanks', validateName('   '), 'validations.users.name_blank'],
    ['a heart in a name', validateName('Ada ❤️'), 'validations.users.name_special_characters'],
    ['signs of trade in a name', validateName('Hanna Berg © Studio™ ®'), none],
    ['a name that nobody sees', validateName('\u200b\u3164'), 'validations.users.name_blank'],
    ['digits in a name', validateName('Room 12 #3'), none],
    ['markup', validateCompanyName('<b>'), 'validations.company.name_special_characters'],
    ['a username', validateUsername('ada.l_9~+-'), none],
    ['a username with a blank', validateUsername('ada l'), 'validations.username.format'],
    ['a long passcode', validatePasscode('1'.repeat(33)), 'validations.passcode.length'],
    ['a letter in a passcode', validatePasscode('12a'), 'validations.passcode.format'],
    ['no passcode', validatePasscode('', false), 'validations.passcode.empty'],
    ['no passcode needed', validatePasscode(''), none],
    ['an access code as written', sanitizePin(' 482-119 305'), '482119305'],
    [
      'an access code in its link',
      sanitizePin('http://host.example:8080/conf/call/482119305?a=1'),
      '482119305',
    ],
    ['a host name', validateWebsiteURL('host.example'), none],
    ['another scheme', validateWebsiteURL('ftp://host.example'), 'validations.users.website_url_invalid'],
    ['a script', validateWebsiteURL('javascript:alert(1)'), 'validations.users.website_url_invalid'],
    [
      'no path',
      validateWebsiteURL('host.example', { optionalPath: false }),
      'validations.users.website_url_invalid',
    ],
  ])('%s', (_case, result, expected) => expect(result).toBe(expected));

  it('names each thing that a password lacks', () => {
    expect(validatePassword('')).toBe('validations.passwords.blank');
    // Seven characters meet every rule but the length, so the answer is the lead phrase for length
    // and that one requirement.
    expect(validatePassword('Aa1!aaa')).toEqual([
      'validations.passwords.length',
      'password_complexity.length',
    ]);
    // Eight small letters pass the length and lowercase rules. The three that fail follow the lead
    // phrase in the order of PASSWORD_RULES.
    expect(validatePassword('abcdefgh')).toEqual([
      'validations.passwords.complexity',
      'password_complexity.uppercase',
      'password_complexity.number',
      'password_complexity.special',
    ]);
    expect(validatePassword('Abcdef1!')).toBe(none);
  });

  it('turns security choices into what the meeting gets', () => {
    const open = { oneTimeAccessCodeEnabled: false, additionalSecurityType: 0, sharedPasscode: null };
    // The type may come as text, since it goes through Number. Unique passcodes without the
    // one-time code fall back to type 0, and the passcode '12' is dropped.
    expect(validateSecurity(false, '2', '12')).toEqual(open);
    // With the one-time code type 2 stands. The 'x' raises no error because a passcode is looked
    // at for shared security alone.
    expect(validateSecurity(true, 2, 'x')).toEqual({
      ...open,
      oneTimeAccessCodeEnabled: true,
      additionalSecurityType: 2,
    });
    // The error comes along with the settings here, hence the partial match; an unknown type below
    // gives the error and nothing else.
    expect(validateSecurity(false, 1, '')).toMatchObject({ error: 'validations.passcode.empty' });
    expect(validateSecurity(false, 1, '12')).toEqual({
      ...open,
      additionalSecurityType: 1,
      sharedPasscode: '12',
    });
    expect(validateSecurity(false, 5)).toEqual({ error: 'validations.addition_security.unrecognized' });
  });

  // The closing 'a' makes each match fail at the very end, which is the costly case: if a unit
  // could be read in two ways, the tries would double with each of the 2000 emojis.
  it('reads a long row of emojis at once', () => {
    const start = performance.now();
    expect(['❤️', '👍🏽️', '☺︎'].map((emoji) => hasOnlyEmojis(`${emoji.repeat(2000)}a`))).toEqual([
      false,
      false,
      false,
    ]);
    expect(performance.now() - start).toBeLessThan(500);
  });

  it('follows only links that open pages, letters and calls', () => {
    // A bare host with a port also looks like a scheme ('a.example:'), so linkAddress has to try
    // the host form first. The line break in 'java\nscript:' keeps it from passing as a scheme,
    // although URL parsing would drop the break.
    const cases = [
      ['https://a.example/b?c#d', 'https://a.example/b?c#d'],
      ['HTTP://a.example', 'http://a.example/'],
      ['www.a.example/x', 'https://www.a.example/x'],
      ['a.example:8080', 'https://a.example:8080/'],
      ['mailto:ana@a.example', 'mailto:ana@a.example'],
      ['tel:+46701234567', 'tel:+46701234567'],
      ['javascript:alert(1)//http://', undefined],
      ['java\nscript:alert(1)', undefined],
      ['data:text/html,x', undefined],
      ['ftp://a.example', undefined],
      ['/conf/settings', undefined],
      ['//a.example', undefined],
      ['plain words', undefined],
    ] as const;
    expect(cases.map(([written]) => linkAddress(written))).toEqual(cases.map(([, address]) => address));
  });

  it('tells emojis from text', () => {
    // Joiners, skin tones and blanks after an emoji belong to its unit. Digits count as emojis
    // only with a variation selector, so '12' is text, and an empty text has no unit at all.
    expect(['👍', '👩‍💻 🎉', '👍🏽', 'ok 👍', '12', ''].map(hasOnlyEmojis)).toEqual([
      true,
      true,
      true,
      false,
      false,
      false,
    ]);
    // Two emojis in a row are one run and give one replacement. '$&' must come out literally, not
    // as the matched text.
    expect(replaceEmoji('Hi 👋🎉there', '$&')).toBe('Hi $&there');
    // '+1' is no reaction, because a plain digit lacks emoji presentation.
    expect(['+👍', '+❤️', '+👍 ok', '+1', '👍', '+'].map(getReactionEmoji)).toEqual([
      '👍',
      '❤️',
      none,
      none,
      none,
      none,
    ]);
  });
});

// Zero-width joiners must survive, as Persian spelling and combined emojis need them, yet a text
// with nothing else visible becomes empty. Of 99 stacked accents four remain. Outer blanks go,
// while the double blank inside the name stays.
describe('names that others see', () => {
  it.each([
    ['a name as it is', ' Zoë  Nguyễn-O’Neil 👩‍🚀 ', 'Zoë  Nguyễn-O’Neil 👩‍🚀'],
    ['joined letters', 'می\u200cخواهم', 'می\u200cخواهم'],
    ['a turned ending', 'photo\u202egnp.exe', 'photognp.exe'],
    ['several lines', 'a\nb\u0000', 'a b'],
    ['nothing to see', '\u2800\u200d\u3164', ''],
    ['half an emoji', 'x\ud83d', 'x'],
    ['a tower of accents', `z${'\u0301'.repeat(99)}`, `z${'\u0301'.repeat(4)}`],
  ])('%s', (_, text, line) => expect(plainLine(text)).toBe(line));
});
