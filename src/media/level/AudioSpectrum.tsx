import { useEffect, useRef } from 'react';
import { page } from '@/core/platform';
import { whenTouched } from '../players/whenTouched';
import './audio-spectrum.css';

const SMOOTHING = 0.5;
/** Gives 32 bars. */
const FFT_SIZE = 64;
/** How much of its place a bar takes; the rest is the gap to the next. */
const BAR_SHARE = 0.75;

/** From the top down: people see whether they are heard, and whether they are too loud. */
const COLOURS = ['#d3382f', '#f0b429', '#18864b'];

interface Props {
  readonly stream: MediaStream;
  readonly width?: number;
  readonly height?: number;
  /** Milliseconds from one picture to the next. */
  readonly CAPTURE_INTERVAL?: number;
  /** What it shows, for those who can't see it. */
  readonly label?: string;
}

function draw(canvas: HTMLCanvasElement, values: Uint8Array): void {
  const context = canvas.getContext('2d');
  if (!context) return;
  const { width, height } = canvas;
  const place = width / values.length;
  context.clearRect(0, 0, width, height);
  const colours = context.createLinearGradient(0, 0, 0, height);
  for (const [i, colour] of COLOURS.entries()) colours.addColorStop(i / (COLOURS.length - 1), colour);
  context.fillStyle = colours;
  values.forEach((value, i) => {
    context.fillRect(i * place, height - value, place * BAR_SHARE, value);
  });
}

/** Shows a sound as bars, the low tones on the left. It only listens: nothing is played. */
export function AudioSpectrum({ stream, width = 600, height = 250, CAPTURE_INTERVAL = 50, label }: Props) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const context = new page.AudioContext();
    const analyser = context.createAnalyser();
    analyser.smoothingTimeConstant = SMOOTHING;
    analyser.fftSize = FFT_SIZE;
    context.createMediaStreamSource(stream).connect(analyser);
    const values = new Uint8Array(analyser.frequencyBinCount);
    const timer = setInterval(() => {
      analyser.getByteFrequencyData(values);
      if (canvas.current) draw(canvas.current, values);
    }, CAPTURE_INTERVAL);
    const stopWaiting = whenTouched(() => void context.resume().catch(() => undefined));
    return () => {
      clearInterval(timer);
      stopWaiting();
      context.close().catch(() => undefined);
    };
  }, [stream, CAPTURE_INTERVAL]);
  return (
    <canvas
      ref={canvas}
      className="microphone-test__stats"
      width={width}
      height={height}
      role="img"
      aria-label={label}
    />
  );
}
