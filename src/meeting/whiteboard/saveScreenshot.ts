/*
 * Makes a PNG of a board and hands it to the meeting's chat. The picture is built in layers on one
 * canvas: white, then the page or video frame below the board, then the drawing. An error on the
 * way to the finished picture ends in a single error action, so callers get no rejection.
 */
import { shareFiles } from '@/chat';
import type { VideoType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import type { Say } from '@/ui/text';
import { boardTypeOf } from './boards';
import { WhiteboardStore } from './WhiteboardStore';

/** A video that doesn't play by then never will. */
const PATIENCE_MS = 5_000;
/** Counts the pictures of this page, through all its meetings. */
let counter = 0;

type Background = CanvasImageSource | undefined;

const loadPicture = async (address: string): Promise<Background> => {
  const image = new Image();
  // Has to be set before the address: a picture loaded from elsewhere without CORS taints the
  // canvas, and toBlob would then throw.
  image.crossOrigin = 'anonymous';
  image.src = address;
  await image.decode();
  return image;
};

/** The present frame of what somebody shows. */
async function grabFrame(id: string, ends: AbortSignal): Promise<Background> {
  // The id has its parts between hyphens: of 'a-b-3', 'b' is taken as the video type and 3 as the
  // participant.
  const [, videoType, participantId] = id.split('-');
  const stream = ParticipantStore.getMediaStream(videoType as VideoType, Number(participantId));
  if (!stream) throw new Error(`Nobody shows what ${id} lies on.`);
  const video = document.createElement('video');
  video.muted = true;
  video.playsInline = true;
  video.srcObject = stream;
  // Lets go of the stream without stopping its tracks, which others may still be showing.
  ends.addEventListener('abort', () => {
    video.pause();
    video.srcObject = null;
  });
  // Whichever comes first settles the promise; the timer keeps running, but its later reject has
  // no effect.
  await new Promise((resolve, reject) => {
    video.onplaying = resolve;
    video.play().catch(reject);
    setTimeout(() => reject(new Error('The video did not start in time.')), PATIENCE_MS);
  });
  return video;
}

/** What lies below the drawing; nothing under the meeting's own board. */
async function backgroundOf(id: string, page: string | undefined, ends: AbortSignal): Promise<Background> {
  switch (boardTypeOf(id)) {
    case 'shared':
      return undefined;
    case 'video':
      return grabFrame(id, ends);
    default:
      if (!page) throw new Error(`There is no picture of the page ${id}.`);
      return loadPicture(page);
  }
}

async function takePicture(id: string, page: string | undefined): Promise<Blob> {
  const { BoardScene } = await import('./canvas/BoardScene');
  const { width, height, hasResized } = WhiteboardStore.getSize(id);
  if (!hasResized) throw new Error(`${id} has no size.`);
  const ends = new AbortController();
  try {
    const background = await backgroundOf(id, page, ends.signal);
    const sheet = document.createElement('canvas');
    Object.assign(sheet, { width, height });
    const context = sheet.getContext('2d')!;
    context.fillStyle = '#FFFFFF';
    context.fillRect(0, 0, width, height);
    if (background) context.drawImage(background, 0, 0, width, height);
    const { fontFamily } = getComputedStyle(document.body);
    // The shapes are painted on a canvas of their own, so a stroke that blends with or erases what
    // is under it can't touch the background.
    const drawing = BoardScene.picture(WhiteboardStore.getShapes(id), { width, height }, fontFamily);
    context.drawImage(drawing.canvas, 0, 0, width, height);
    drawing.end();
    return await new Promise((resolve, reject) =>
      sheet.toBlob(
        (blob) => (blob ? resolve(blob) : reject(new Error('The picture is empty.'))),
        'image/png',
      ),
    );
  } finally {
    // Runs after failures too, so a video that never started is also released.
    ends.abort();
  }
}

/** Puts a picture of a board, with what lies below it, into the meeting's chat. */
export async function saveScreenshot(id: string, say: Say, page?: string): Promise<void> {
  try {
    const roomID = ConferenceCall.get('main_chat_room_id');
    if (!roomID) throw new Error('The meeting has no chat.');
    const picture = await takePicture(id, page);
    // Counted only once the picture exists, so a failed attempt uses up no number.
    counter += 1;
    const subject = ConferenceCall.get('subject') ?? '';
    const name = say('whiteboard.screenshot', { subject, counter });
    // Not awaited: the action below says that the picture was made and handed over, not that it
    // has arrived.
    void shareFiles([new File([picture], name, { type: picture.type })], {
      roomID,
      personName: ParticipantStore.getCurrent()?.name,
      participantId: ConferenceCall.getParticipantId(),
    });
    dispatch({ type: 'WHITEBOARD_CAPTURE_SCREENSHOT' });
  } catch {
    dispatch({ type: 'WHITEBOARD_CAPTURE_SCREENSHOT_ERROR' });
  }
}
