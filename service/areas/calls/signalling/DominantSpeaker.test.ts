/*
 * Feeds `DominantSpeaker` made-up levels on a clock that the tests move themselves, so the times
 * at which the floor changes are exact and nothing waits.
 */
import { expect, test } from 'vitest';
import { DominantSpeaker } from './DominantSpeaker';

/** Plays levels of 200 ms each, by speaker, and tells who had the floor when. */
function floor(voices: Record<string, string>) {
  let now = 0;
  const speaker = new DominantSpeaker(() => now);
  const changes: string[] = [];
  const length = Math.max(...Object.values(voices).map((voice) => voice.length));
  for (let step = 0; step < length; step += 1) {
    now = step * 200;
    for (const [name, voice] of Object.entries(voices)) {
      // A digit is a level in tenths, so 6 is 0.6. A 0 is reported and ends the speech, while a
      // space or the end of the string reports nothing.
      const level = voice[step] ?? ' ';
      const change = level === ' ' ? undefined : speaker.report(name, Number(level) / 10);
      if (change) changes.push(`${name} at ${change.timestamp}`);
    }
  }
  return changes;
}

// Each character is 200 ms. Anna starts at 0 and has spoken for the required 400 ms at the third.
// In the last case Ben starts at 1200 and may take over at 1600: Anna has held the floor for 1200
// ms, and his weight of about 0.65 exceeds 1.3 times her 0.32.
test.each([
  ['one who speaks', { anna: '66666' }, ['anna at 400']],
  ['a cough', { anna: '90  ' }, []],
  ['an "mhm" while another speaks', { anna: '6666666666', ben: '     660  ' }, ['anna at 400']],
  [
    'one after the other',
    { anna: '6666660        ', ben: '        6666666' },
    ['anna at 400', 'ben at 2000'],
  ],
  ['two at once, equally loud', { anna: '666666666666', ben: '666666666666' }, ['anna at 400']],
  [
    'an interruption that goes on',
    { anna: '555555550        ', ben: '      99999999999' },
    ['anna at 400', 'ben at 1600'],
  ],
])('%s', (_, voices, expected) => expect(floor(voices)).toEqual(expected));

test('whoever leaves gives up the floor, and is no previous speaker', () => {
  let now = 0;
  const speaker = new DominantSpeaker(() => now);
  const speak = (name: string) => {
    for (let i = 0; i < 10; i += 1) {
      now += 200;
      const change = speaker.report(name, 0.6);
      if (change) return change.previous;
    }
    return undefined;
  };
  speak('anna');
  now += 2_000;
  expect(speak('ben')).toEqual(['anna']);
  // Both have had the floor, so without this Carl's change would list Ben and Anna as previous
  // speakers.
  speaker.forget('anna');
  speaker.forget('ben');
  expect(speak('carl')).toEqual([]);
});
