import { delay } from 'es-toolkit';
import type { Service } from '../../../../ground/service';
import type { Meeting } from '../../../calls/meetings/Meeting';
import { type HiddenPage, openHiddenPage } from './hiddenPages';

/** The name makes a page the recorder's. It can't encrypt: people must not believe that a recorded call is private. */
const AS_RECORDER = `
  if (location.protocol !== 'about:') sessionStorage.setItem('recorder_name', 'Recorder');
  delete globalThis.RTCRtpScriptTransform;
`;
const IS_IN_MEETING =
  "() => Boolean(document.getElementById('_recorder') && !document.querySelector('.joining-call'))";
/**
 * Runs in the page: films it, and hands over about a second at a time. A busy browser makes its pictures smaller, and
 * sends none while nothing moves: a film has one size, and its pictures come steadily.
 */
const FILM = `async ({ mimeType, hasPicture, width, height, rate, stillMs }) => {
  // a second one would begin in the middle of the first
  if (globalThis.hasFilmed) return;
  globalThis.dropFilm?.();
  const tab = await navigator.mediaDevices.getDisplayMedia({
    preferCurrentTab: true,
    // without a size the tab comes as large as the machine's screen, and without one of those in 800 × 450
    video: { width, height, frameRate: hasPicture ? rate : 1 },
    audio: { echoCancellation: false, noiseSuppression: false, autoGainControl: false, channelCount: 2 },
  });
  const steady = (track) => {
    const { readable } = new MediaStreamTrackProcessor({ track });
    const film = new MediaStreamTrackGenerator({ kind: 'video' });
    const [reader, writer] = [readable.getReader(), film.writable.getWriter()];
    const canvas = new OffscreenCanvas(width, height);
    const pen = canvas.getContext('2d', { alpha: false });
    // Pictures get times of the page's own clock: while a page stands still, those of the tab make no film.
    const now = () => ({ timestamp: Math.round(performance.now() * 1000) });
    const copy = async (picture) => {
      const { format, colorSpace } = picture;
      const bytes = new Uint8Array(picture.allocationSize());
      const layout = await picture.copyTo(bytes);
      const size = { codedWidth: width, codedHeight: height };
      return new VideoFrame(bytes, { format, colorSpace, layout, ...size, ...now(), transfer: [bytes.buffer] });
    };
    const draw = (picture, isWhole) => {
      // of a smaller picture the last column and line are only partly the page's: they would be a black edge
      const edge = isWhole ? 0 : 2;
      const [wide, high] = [picture.displayWidth - edge, picture.displayHeight - edge];
      pen.drawImage(picture, 0, 0, wide, high, 0, 0, width, height);
      return new VideoFrame(canvas, now());
    };
    const fit = async (picture) => {
      const isWhole = picture.displayWidth === width && picture.displayHeight === height;
      try {
        // a copy is half the work, but not every picture lets itself be copied
        const film = isWhole && picture.format && (await copy(picture).catch(() => undefined));
        return film || draw(picture, isWhole);
      } finally {
        picture.close();
      }
    };
    let last;
    let at = 0;
    const follow = async () => {
      for (;;) {
        const { value, done } = await reader.read();
        if (done) return clearInterval(pulse);
        const picture = await fit(value).catch(() => undefined);
        // the next one follows at once
        if (!picture) continue;
        last?.close();
        last = picture.clone();
        at = performance.now();
        writer.write(picture).catch(() => {});
      }
    };
    void follow();
    const pulse = setInterval(() => {
      if (!last || performance.now() - at < stillMs) return;
      // The same bytes under a later time would be no picture to the recorder.
      fit(last.clone()).then((picture) => writer.write(picture)).catch(() => {});
    }, stillMs);
    return film;
  };
  const sound = tab.getAudioTracks();
  const stream = new MediaStream(hasPicture ? [steady(tab.getVideoTracks()[0]), ...sound] : sound);
  const recorder = new MediaRecorder(stream, {
    mimeType,
    videoBitsPerSecond: 1_800_000,
    audioBitsPerSecond: 96_000,
    videoKeyFrameIntervalDuration: 2000,
  });
  let sending = Promise.resolve();
  const send = (blob) =>
    new Promise((sent) => {
      const reader = new FileReader();
      reader.onloadend = () => {
        const text = String(reader.result);
        takePiece(text.slice(text.lastIndexOf(',') + 1));
        sent();
      };
      reader.readAsDataURL(blob);
    });
  recorder.ondataavailable = ({ data }) => {
    if (data.size === 0) return;
    globalThis.hasFilmed = true;
    sending = sending.then(() => send(data));
  };
  const stopped = new Promise((resolve) => {
    recorder.onstop = resolve;
  });
  globalThis.dropFilm = () => {
    recorder.ondataavailable = null;
    for (const track of [...stream.getTracks(), ...tab.getTracks()]) track.stop();
  };
  globalThis.endFilm = async () => {
    if (recorder.state !== 'inactive') recorder.stop();
    await stopped;
    await sending;
  };
  recorder.start(1000);
}`;
const END = '() => globalThis.endFilm?.()';

const RATE = 25;
/** How often a picture comes where nothing moves. */
const STILL_MS = 500;
const SIZES = { both: { width: 1280, height: 720 }, audio: { width: 320, height: 180 } };
export const FILM_TYPES = { both: 'video/mp4;codecs=avc1.64001F,opus', audio: 'audio/mp4;codecs=opus' };

/** A busy machine takes its time. */
const JOIN_MS = 120_000;
const LOOK_MS = 250;
const START_MS = 10_000;
/** Now and then a tab's capture gives nothing at all: then it is begun anew. */
const FIRST_MS = 10_000;
/** What was said last still has to be written; a machine that hardly keeps up needs longer than it was said in. */
const END_MS = 60_000;

const late = (ms: number, what: string) =>
  delay(ms).then(() => {
    throw new Error(what);
  });

export interface FilmedPage {
  /** Ends the film: all of it has been handed over then. */
  end(): Promise<void>;
  close(): Promise<void>;
  closed: Promise<void>;
}

/** Waits until the page shows the meeting. */
async function arrive(page: HiddenPage, isWanted: () => boolean) {
  const deadline = Date.now() + JOIN_MS;
  while (Date.now() < deadline && isWanted()) {
    // while one page follows another there is nobody to ask
    if (await page.run(IS_IN_MEETING).catch(() => false)) return;
    await delay(LOOK_MS);
  }
  throw new Error('The recorder did not get into the meeting.');
}

/** Opens the meeting in a browser of the service's own, and films what is seen and heard there. */
export async function filmPage(
  service: Service,
  path: string,
  type: 'audio' | 'both',
  { organizer_id: host, organization_id }: Pick<Meeting, 'organizer_id' | 'organization_id'>,
  take: (bytes: Buffer) => void,
  /** A host may think better of it while the page still opens. */
  isWanted: () => boolean,
): Promise<FilmedPage> {
  const page = await openHiddenPage(service, path, {
    ...SIZES[type],
    host,
    organization_id,
    script: AS_RECORDER,
  });
  try {
    const gone = page.closed.then(() => {
      throw new Error('The browser ended.');
    });
    gone.catch(() => {});
    await page.expose('takePiece', (text) => take(Buffer.from(text, 'base64')));
    await Promise.race([arrive(page, isWanted), gone]);
    const wish = {
      mimeType: FILM_TYPES[type],
      hasPicture: type === 'both',
      ...SIZES[type],
      rate: RATE,
      stillMs: STILL_MS,
    };
    await Promise.race([page.run(FILM, wish), gone, late(START_MS, 'The page could not be filmed.')]);
    const again = setTimeout(() => {
      page.run(FILM, wish).catch((error) => console.error('Filming anew:', error));
    }, FIRST_MS);
    void page.closed.then(() => clearTimeout(again));
  } catch (error) {
    await page.close();
    throw error;
  }
  return {
    end: () => Promise.race([page.run<void>(END), page.closed, delay(END_MS)]) as Promise<void>,
    close: page.close,
    closed: page.closed,
  };
}
