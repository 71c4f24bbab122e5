/**
 * Makes the recording of the demo's meeting, and the times of what is said in it: people, their shared picture, and
 * voices that murmur the words. Only needed when its `lines.json` was changed:
 *
 *   npm install --no-save mediabunny && node scripts/demo-recording.mjs
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';

const root = fileURLToPath(new URL('..', import.meta.url));
const folder = join(root, 'service/demo/summary');
const picture = (path) => `data:image/svg+xml;base64,${readFileSync(path).toString('base64')}`;
/**
 * Looked up from MUXER_HOME if that is set, else from this script. Only the folder of the result
 * is used, to find the browser's bundle in it.
 */
const muxer = createRequire(process.env.MUXER_HOME ?? import.meta.url).resolve('mediabunny');

const said = JSON.parse(readFileSync(join(folder, 'lines.json'), 'utf8'));
/**
 * The number multiplies a voice of 155 Hz: 1.28 gives about 198 Hz, 0.72 about 112. The order here
 * is also that of the tiles.
 */
const people = Object.entries({ hanna: 1.28, rafael: 0.72, ines: 1.5, kwame: 0.85 }).map(([id, pitch]) => ({
  id,
  pitch,
  picture: picture(join(root, `public/images/people/${id}.svg`)),
}));

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
page.on('console', (message) => console.log(message.text()));
// An empty page answered from here, without the network. It has an https address because browsers
// offer WebCodecs in secure contexts only.
await page.route('https://demo.localhost/', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
await page.goto('https://demo.localhost/');
await page.addScriptTag({ path: join(dirname(muxer), 'mediabunny.min.cjs') });

/**
 * Only the source of film() reaches the page, so it can use nothing of this module but its
 * argument. Bytes travel as base64 both ways.
 */
const made = await page.evaluate(film, {
  said,
  people,
  shared: `data:image/png;base64,${readFileSync(join(folder, 'slide.png')).toString('base64')}`,
  font: readFileSync(join(root, 'src/ui/font/hanken-grotesk-latin.woff2')).toString('base64'),
});
await browser.close();
writeFileSync(join(folder, 'recording.webm'), Buffer.from(made.file, 'base64'));
writeFileSync(join(folder, 'transcript.json'), `${JSON.stringify(made.transcript, null, 2)}\n`);
// Four characters of base64 hold three bytes, hence 0.75: 400,000 characters are about 293 kB.
console.log(`${made.seconds} seconds, ${Math.round((made.file.length * 0.75) / 1024)} kB`);

/** Runs in the page: speaks, draws and writes the file. */
async function film({ said, people, shared, font }) {
  const RATE = 24_000;
  const [WIDTH, HEIGHT, FRAMES] = [960, 540, 10];

  // How the mouth stands for each vowel: the three tones that make it one.
  const vowels = {
    a: [730, 1190, 2440],
    e: [530, 1840, 2480],
    i: [320, 2190, 2900],
    o: [510, 900, 2410],
    u: [340, 920, 2240],
    y: [360, 2000, 2700],
  };
  const hums = {
    m: [260, 1000, 2200],
    n: [280, 1500, 2500],
    l: [360, 1200, 2700],
    r: [420, 1150, 1650],
    w: [300, 700, 2200],
  };
  const hisses = { s: 5200, z: 4800, f: 3600, v: 3000, h: 1500, c: 3400, x: 4200, j: 2800 };

  /** The sounds of a line, one after the other. */
  function soundsOf(text) {
    const sounds = [];
    // Double letters sound once and an e that ends a word is silent: "coffee" becomes "cof", "the"
    // becomes "th".
    const letters = text
      .toLowerCase()
      .replace(/([a-z])\1/g, '$1')
      .replace(/e\b/g, '');
    // Letters in none of the three tables (b, d, g, k, p, q, t) become a short stop and a burst of
    // noise. Digits and other signs make no sound and take no time. "hi?" lasts 0.062 + 0.098 +
    // 0.28 = 0.44 seconds.
    for (const letter of letters) {
      if (vowels[letter]) sounds.push({ tones: vowels[letter], long: 0.098, loud: 1 });
      else if (hums[letter]) sounds.push({ tones: hums[letter], long: 0.06, loud: 0.55 });
      else if (hisses[letter]) sounds.push({ hiss: hisses[letter], long: 0.062, loud: 0.13 });
      else if (/[a-z]/.test(letter))
        sounds.push({ long: 0.038, loud: 0 }, { hiss: 2400, long: 0.014, loud: 0.25 });
      else if (letter === ' ') sounds.push({ long: 0.035, loud: 0 });
      else if (/[,.?!]/.test(letter)) sounds.push({ long: letter === ',' ? 0.16 : 0.28, loud: 0 });
    }
    return sounds;
  }

  const samples = [];
  const transcript = [];
  // The number of samples so far is the clock for the whole film, so a pause has to be written out
  // as zeros.
  const quiet = (seconds) => {
    for (let i = 0; i < seconds * RATE; i++) samples.push(0);
  };
  quiet(0.8);
  for (const { who, text } of said) {
    const { pitch } = people.find(({ id }) => id === who);
    const beginSec = samples.length / RATE;
    const sounds = soundsOf(text);
    const total = sounds.reduce((sum, { long }) => sum + long, 0);
    const isQuestion = text.endsWith('?');
    // These carry over from sound to sound within a line, so that the voice glides instead of
    // starting afresh with each letter.
    let [phase, at, loud] = [0, 0, 0];
    const tones = [500, 1500, 2500];
    const ringing = [0, 0, 0].map(() => [0, 0]);
    const hissing = [0, 0];
    for (const sound of sounds) {
      for (let i = 0; i < sound.long * RATE; i++, at += 1 / RATE) {
        // the voice falls towards the end, and rises when it asks
        const way = at / total;
        // Apart from a slight wobble it goes from 1.08 down to 0.92. A question climbs in its last
        // quarter by up to 0.25 * 1.3 = 0.325, and ends near 1.245.
        const melody =
          1.08 - 0.16 * way + 0.04 * Math.sin(at * 7) + (isQuestion && way > 0.75 ? (way - 0.75) * 1.3 : 0);
        // Counted in cycles of the voice and added up, so the wave doesn't jump when the pitch
        // changes.
        phase += (155 * pitch * melody) / RATE;
        const pulse = phase % 1 < 0.35 ? Math.sin(((phase % 1) / 0.35) * Math.PI) - 0.45 : -0.2;
        // Moves 0.6% of the way with each sample, about 7 ms for most of it: a sudden change would
        // click.
        loud += ((sound.loud ?? 0) - loud) * 0.006;
        let sample = 0;
        // A pause runs through here too: the tones ring on while the loudness sinks.
        if (sound.tones || !sound.hiss)
          for (const index of [0, 1, 2]) {
            if (sound.tones)
              tones[index] += (sound.tones[index] * (0.85 + 0.15 * pitch) - tones[index]) * 0.0022;
            // How much of the ringing is left after one sample, for bands of 70, 120 and 170 Hz.
            // It stays below 1, or the tone would grow without end.
            const width = Math.exp((-Math.PI * (70 + 50 * index)) / RATE);
            const [last, before] = ringing[index];
            const next =
              pulse * (1 - width) +
              2 * width * Math.cos((2 * Math.PI * tones[index]) / RATE) * last -
              width * width * before;
            ringing[index] = [next, last];
            sample += next * [1, 0.6, 0.3][index];
          }
        if (sound.hiss) {
          const next =
            (Math.random() - 0.5) * 0.5 +
            1.7 * Math.cos((2 * Math.PI * sound.hiss) / RATE) * hissing[0] -
            0.72 * hissing[1];
          hissing[1] = hissing[0];
          hissing[0] = next;
          sample = next * 0.6;
        }
        samples.push(sample * loud);
      }
    }
    // Taken before the pause is added, so between two lines nobody counts as speaking.
    const endSec = samples.length / RATE;
    transcript.push({ who, text, beginSec: Number(beginSec.toFixed(2)), endSec: Number(endSec.toFixed(2)) });
    quiet(0.35);
  }
  quiet(1);
  // A loop, since spreading so many samples into one Math.max() call could exceed the limit on
  // arguments. The loudest sample ends up at 0.8.
  let top = 0;
  for (const sample of samples) top = Math.max(top, Math.abs(sample));
  const sound = Float32Array.from(samples, (sample) => (sample / top) * 0.8);
  const seconds = sound.length / RATE;
  // The mean loudness of one frame, 2,400 samples, times nine and at most 1. It moves the
  // speaker's picture.
  const levelAt = (time) => {
    const from = Math.floor(time * RATE);
    let sum = 0;
    for (let i = from; i < Math.min(from + RATE / FRAMES, sound.length); i++) sum += Math.abs(sound[i]);
    return Math.min(1, (sum / (RATE / FRAMES)) * 9);
  };

  const load = async (src) => {
    const image = new Image(1600, 900);
    image.src = src;
    await image.decode();
    return image;
  };
  const face = new FontFace('Demo', `url(data:font/woff2;base64,${font})`, { weight: '100 900' });
  document.fonts.add(await face.load());
  const faces = await Promise.all(people.map((person) => load(person.picture)));
  const slide = await load(shared);
  const canvas = new OffscreenCanvas(WIDTH, HEIGHT);
  const pen = canvas.getContext('2d');
  // Stills are drawn once in this size: thousands of frames follow.
  const still = (image, width, height) => {
    const copy = new OffscreenCanvas(width, height);
    copy.getContext('2d').drawImage(image, 0, 0, width, height);
    return copy;
  };
  const large = faces.map((image) => still(image, 960, 540));
  const small = faces.map((image) => still(image, 320, 180));
  const page = still(slide, 864, 540);

  const names = people.map(({ id }) => id[0].toUpperCase() + id.slice(1));
  function tile(index, x, y, width, height, speaker, level) {
    pen.save();
    pen.beginPath();
    pen.rect(x, y, width, height);
    pen.clip();
    const pictures = width > 300 ? large : small;
    const isSpeaking = speaker === index;
    // The spare 4% hides the edges when a speaker's picture moves up, by two pixels at most.
    const grown = 1.04 + (isSpeaking ? level * 0.02 : 0);
    // Fills the tile and keeps 16:9; the clip cuts off what stands out. A tile of 176 by 133.5
    // gets a picture about 237 wide before it is grown.
    const [wide, high] = [
      Math.max(width, (height * 16) / 9) * grown,
      Math.max(height, (width * 9) / 16) * grown,
    ];
    pen.drawImage(
      pictures[index],
      x + (width - wide) / 2,
      y + (height - high) / 2 - (isSpeaking ? level * 2 : 0),
      wide,
      high,
    );
    const size = width > 300 ? 15 : 11;
    pen.font = `600 ${size}px Demo`;
    const label = pen.measureText(names[index]).width + size;
    pen.fillStyle = '#fff';
    pen.fillRect(x, y, label, size * 1.7);
    pen.fillStyle = '#1c1a17';
    pen.fillText(names[index], x + size / 2, y + size * 1.2);
    pen.restore();
    if (isSpeaking) {
      pen.strokeStyle = '#0a7a4b';
      pen.lineWidth = 4;
      pen.strokeRect(x + 2, y + 2, width - 4, height - 4);
    }
  }

  // Lines and transcript have the same order, so an index fits both. The slide stands from the end
  // of the line marked `shares` to the end of the one marked `ends`; both marks must be there.
  const share = said.findIndex(({ shares }) => shares);
  const end = said.findIndex(({ ends }) => ends);
  const [from, to] = [transcript[share].endSec, transcript[end].endSec];
  function draw(time) {
    const speaker = people.findIndex(
      ({ id }) => id === transcript.find(({ beginSec, endSec }) => beginSec <= time && time < endSec)?.who,
    );
    const level = levelAt(time);
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, WIDTH, HEIGHT);
    if (time < from || time > to)
      for (const index of [0, 1, 2, 3])
        tile(index, (index % 2) * 481, index < 2 ? 0 : 271, 479, 269, speaker, level);
    else {
      // Four tiles, each 133.5 high with a gap of 2, fill the 540 exactly.
      for (const index of [0, 1, 2, 3]) tile(index, 0, index * 135.5, 176, 133.5, speaker, level);
      pen.fillStyle = '#faf5ea';
      pen.fillRect(178, 0, WIDTH - 178, HEIGHT);
      pen.drawImage(page, 178, 25, 782, 489);
    }
  }

  const { Output, WebMOutputFormat, BufferTarget, CanvasSource, AudioBufferSource } = Mediabunny;
  const output = new Output({ format: new WebMOutputFormat(), target: new BufferTarget() });
  const picture = new CanvasSource(canvas, { codec: 'vp9', bitrate: 45_000, keyFrameInterval: 10 });
  const voice = new AudioBufferSource({ codec: 'opus', bitrate: 24_000 });
  output.addVideoTrack(picture, { frameRate: FRAMES });
  output.addAudioTrack(voice);
  await output.start();
  const buffer = new AudioBuffer({ length: sound.length, sampleRate: RATE, numberOfChannels: 1 });
  buffer.copyToChannel(sound, 0);
  // Not awaited yet: sound and frames go in side by side, and both must be closed before
  // finalize().
  const speaking = voice.add(buffer).then(() => voice.close());
  for (let frame = 0; frame < seconds * FRAMES; frame++) {
    draw(frame / FRAMES);
    // Takes the canvas as it is now, so draw() comes first and the next frame waits. Frame 25
    // starts at 2.5 seconds and lasts 0.1.
    await picture.add(frame / FRAMES, 1 / FRAMES);
  }
  picture.close();
  await speaking;
  await output.finalize();
  const bytes = new Uint8Array(output.target.buffer);
  let text = '';
  // In pieces, because a whole file of bytes would be too many arguments for one call.
  for (let at = 0; at < bytes.length; at += 32_768)
    text += String.fromCharCode(...bytes.subarray(at, at + 32_768));
  return { file: btoa(text), transcript, seconds: Math.round(seconds) };
}
