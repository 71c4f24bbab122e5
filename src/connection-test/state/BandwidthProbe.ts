import { delay } from 'es-toolkit';
import { sendError } from '@/core/errors';
import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { BandwidthServerActions as tell } from './BandwidthServerActions';

const START_MS = 3_000;
const PAUSE_MS = 1_500;
/** A slow line has shown itself by then. */
const PHASE_MS = 10_000;
const REPORT_MS = 50;
const UPLOAD_BYTES = 15 * 1024 * 1024;
/** An answer of less is no sample of the line. */
const SMALLEST_SAMPLE = UPLOAD_BYTES / 2;
const MEGABIT = 1024 * 1024;

/** Begins now; answers with the megabits a second since then. */
function startWatch(): (bytes: number) => string {
  const start = performance.now();
  return (bytes) => {
    const seconds = (performance.now() - start) / 1_000;
    return (seconds > 0 ? (8 * bytes) / seconds / MEGABIT : 0).toFixed(2);
  };
}

/** What goes up is what came down, so that nothing on the way can pack it smaller. */
function bodyOf(sample: readonly Uint8Array<ArrayBuffer>[]): Blob {
  const body = new Blob([...sample]).slice(0, UPLOAD_BYTES);
  return body.size >= SMALLEST_SAMPLE
    ? body
    : new Blob([Uint8Array.from({ length: UPLOAD_BYTES }, (_, i) => i % 255)]);
}

/** Measures how fast the way to the service is: down, then up. */
class Probe {
  /** The server that is measured: this service, unless the media configuration names another. */
  #server: string | undefined;
  #run: AbortController | undefined;

  /** Begins anew; whatever an earlier probe still does ends. */
  async start(): Promise<void> {
    this.stop();
    const run = new AbortController();
    const { signal } = run;
    this.#run = run;
    tell.downloadTestWaiting();
    try {
      await this.#findServer(signal);
      await delay(START_MS, { signal });
      const sample = await this.startDownloadTest(signal);
      if (!sample) return;
      tell.uploadTestWaiting();
      const [body] = await Promise.all([bodyOf(sample), delay(PAUSE_MS, { signal })]);
      await this.startUploadTest(body, signal);
    } catch (error) {
      if (!signal.aborted) throw error;
    }
  }

  stop(): void {
    this.#run?.abort();
  }

  async #findServer(signal: AbortSignal): Promise<void> {
    try {
      const { video } = await RequestHelper.getJSON<{ video?: { hosts?: { domain?: string } } }>(
        '/config/web_phone',
        { resource: `webrtcspeedtest${Date.now()}` },
        undefined,
        { signal },
      );
      if (video?.hosts?.domain) this.#server = `https://${video.hosts.domain}`;
    } catch (error) {
      signal.throwIfAborted();
      sendError('api/Bandwidth#get_config', error);
    }
  }

  #address(path: string): string {
    return (this.#server ?? RequestHelper.getApiUrl()) + path;
  }

  /** Gives the first bytes that came; none when the time ran out, nothing when the server can't be reached. */
  async startDownloadTest(signal: AbortSignal): Promise<Uint8Array<ArrayBuffer>[] | undefined> {
    const timeOut = AbortSignal.timeout(PHASE_MS);
    const speedOf = startWatch();
    const sample: Uint8Array<ArrayBuffer>[] = [];
    tell.downloadTestStarted();
    try {
      const answer = await page.fetch(this.#address(`/download/100MB.zip?ts=${Date.now()}`), {
        signal: AbortSignal.any([signal, timeOut]),
        cache: 'no-store',
        credentials: 'omit',
      });
      if (!answer.ok || !answer.body) throw new Error(`The speed test answers ${answer.status}.`);
      const reader = answer.body.getReader();
      let received = 0;
      let reported = 0;
      for (let chunk = await reader.read(); chunk.value; chunk = await reader.read()) {
        if (received < UPLOAD_BYTES) sample.push(chunk.value);
        received += chunk.value.length;
        if (performance.now() - reported < REPORT_MS) continue;
        reported = performance.now();
        tell.downloadTestProgress(speedOf(received));
      }
      tell.downloadTestProgress(speedOf(received));
      tell.downloadTestDone();
      return sample;
    } catch {
      signal.throwIfAborted();
      if (timeOut.aborted) return [];
      tell.downloadTestError();
      return undefined;
    }
  }

  /** Uploads by the old kind of request: only that one tells how much has gone up. */
  startUploadTest(body: Blob, signal: AbortSignal): Promise<void> {
    return new Promise((resolve) => {
      const request = new page.XMLHttpRequest();
      const { upload } = request;
      let speedOf = startWatch();
      signal.addEventListener('abort', () => request.abort(), { once: true });
      upload.onloadstart = () => {
        speedOf = startWatch();
        tell.uploadTestStarted();
      };
      upload.onprogress = ({ loaded }) => tell.uploadTestProgress(speedOf(loaded));
      upload.onload = upload.ontimeout = () => tell.uploadTestDone();
      upload.onerror = () => tell.uploadTestError();
      upload.onloadend = () => resolve();
      request.open('PUT', this.#address(`/upload/${Date.now()}`));
      request.timeout = PHASE_MS;
      request.send(body);
    });
  }
}

export const BandwidthProbe = new Probe();
