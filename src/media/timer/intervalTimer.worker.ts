/*
 * Keeps at most one interval in a worker thread: START replaces whatever runs, STOP only clears
 * it, and ticks go back as messages.
 */
import { TimerMessage, type TimerOrder } from './timerMessages';

let timer: ReturnType<typeof setInterval> | undefined;
const tick = () => postMessage({ id: TimerMessage.TICK });

addEventListener('message', ({ data }: MessageEvent<TimerOrder>) => {
  if (data.id !== TimerMessage.START && data.id !== TimerMessage.STOP) return;
  clearInterval(timer);
  if (data.id === TimerMessage.STOP) return;
  timer = setInterval(tick, data.timeMs);
  if (data.startNow) tick();
});
