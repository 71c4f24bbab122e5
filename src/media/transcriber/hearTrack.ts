import { SAMPLE_RATE } from './PhraseCutter';

interface TrackReader {
  readonly readable: ReadableStream<AudioData>;
}
declare global {
  /** Only the browsers that the service opens itself need to have it. */
  var MediaStreamTrackProcessor: new (source: { track: MediaStreamTrack }) => TrackReader;
}

/** The first channel, with as many samples a second as are wanted: each is the mean of those that it stands for. */
function readSamples(data: AudioData): Float32Array {
  const all = new Float32Array(data.numberOfFrames);
  data.copyTo(all, { planeIndex: 0, format: 'f32-planar' });
  const step = data.sampleRate / SAMPLE_RATE;
  return Float32Array.from({ length: Math.floor(all.length / step) }, (_, i) => {
    const [from, to] = [Math.floor(i * step), Math.max(Math.floor((i + 1) * step), Math.floor(i * step) + 1)];
    let sum = 0;
    for (let at = from; at < to; at++) sum += all[at] ?? 0;
    return sum / (to - from);
  });
}

/** Hands over what a track sounds like until it ends, or nobody wants it any more. */
export async function hearTrack(
  track: MediaStreamTrack,
  take: (samples: Float32Array) => void,
  isWanted: () => boolean,
): Promise<void> {
  // what comes over the network only flows while something plays it
  const player = new Audio();
  player.muted = true;
  player.srcObject = new MediaStream([track]);
  void player.play().catch(() => undefined);
  const reader = new MediaStreamTrackProcessor({ track }).readable.getReader();
  try {
    while (isWanted()) {
      const { value, done } = await reader.read();
      if (done) return;
      take(readSamples(value));
      value.close();
    }
  } finally {
    player.srcObject = null;
    await reader.cancel().catch(() => undefined);
  }
}
