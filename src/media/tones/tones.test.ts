/*
 * Checks the tones from samples to playback. The ringback file is decoded and its header read
 * field by field, the sample arithmetic is tried on tiny arrays, and the player runs against a
 * fake element that logs what is done to it, so that the order of calls can be compared.
 */
import { expect, test, vi } from 'vitest';
import { Logger } from '@/core/errors';
import { RingbackTone } from './RingbackTone';
import { ToneHelper } from './ToneHelper';
import { TonePlayer } from './TonePlayer';

const bytesOf = (uri: string) => Buffer.from(uri.replace('data:audio/wav;base64,', ''), 'base64');

test('makes the tone as a file that players know', () => {
  const file = bytesOf(RingbackTone.getURI());
  const [text, long, short] = [
    (at: number) => file.toString('latin1', at, at + 4),
    (at: number) => file.readUInt32LE(at),
    (at: number) => file.readUInt16LE(at),
  ];
  // Two seconds at 48,000 samples of one byte make 96,000 bytes of data, and 36 more for the rest
  // of the header.
  expect([text(0), long(4), text(8), text(12), long(16), short(20), short(22)]).toEqual([
    'RIFF',
    96_036,
    'WAVE',
    'fmt ',
    16,
    1,
    1,
  ]);
  expect([long(24), long(28), short(32), short(34), text(36), long(40), file.length]).toEqual([
    48_000,
    48_000,
    1,
    8,
    'data',
    96_000,
    96_044,
  ]);
  const samples = file.subarray(44);
  // A peak of 0.3 gives floor(127.5 + 38.25) = 165 and floor(127.5 - 38.25) = 89. Both frequencies
  // complete whole cycles within one second, so its samples hold both extremes.
  expect([Math.min(...samples.subarray(0, 48_000)), Math.max(...samples.subarray(0, 48_000))]).toEqual([
    89, 165,
  ]);
});

test('adds sounds of different lengths, and turns them into bytes', () => {
  expect(ToneHelper.sum([1, 2], [1], [])).toEqual([2, 2]);
  expect(ToneHelper.sum(ToneHelper.tone(440, 0.02), ToneHelper.silence(0.01))).toHaveLength(960);
  // Silence falls on 127, because floor(127.5) rounds down.
  expect(new ToneHelper([1, 0, -1]).convert255().tone_array).toEqual([255, 127, 0]);
  expect(new ToneHelper([0, 0]).normalize(0.3).tone_array).toEqual([0, 0]);
  expect(ToneHelper.getFrequency(440, 12)).toBeCloseTo(880);
});

function fakeAudio(refuses = false) {
  const said: string[] = [];
  const audio = {
    setSinkId: async (id: string) => void said.push(`to ${id}`),
    play: async () => {
      said.push(`play ${audio.src}`);
      if (refuses) throw new Error('not allowed');
    },
    pause: () => void said.push('pause'),
    load: () => {},
    src: '',
    onended: () => {},
  };
  return { audio, said, player: new TonePlayer(() => audio as never) };
}

test('plays one sound after another, on the speaker that is asked for', async () => {
  const { audio, said, player } = fakeAudio();
  const ended = vi.fn();
  player.setOutputDeviceId('usual');
  void player.play('a', 1, false, { onended: ended });
  void player.play('b', 1, false, { deviceId: 'other', onended: ended });
  // Waits its turn behind both sounds. `ended` has then come twice: when "b" cut off "a", and when
  // this pause cut off "b".
  await player.pause();
  expect(said).toEqual(['pause', 'to usual', 'play a', 'pause', 'to other', 'play b', 'pause']);
  expect(ended).toHaveBeenCalledTimes(2);
  // An empty id isn't replaced by the default, as only a missing one is, so no "to" line is
  // logged.
  await player.play('c', 1, false, { deviceId: '', onended: ended });
  audio.onended();
  // The player forgets the callback before it calls it, so a second end of the same sound adds
  // nothing.
  audio.onended();
  expect(said.slice(-2)).toEqual(['pause', 'play c']);
  expect(ended).toHaveBeenCalledTimes(3);
});

test('says when the browser refuses to play', async () => {
  const warn = vi.spyOn(Logger, 'warn').mockImplementation(() => {});
  const { player } = fakeAudio(true);
  expect(await player.play('a', 1)).toBe(false);
  expect(warn).toHaveBeenCalledWith('ToneHelper#play', expect.any(Error));
});
