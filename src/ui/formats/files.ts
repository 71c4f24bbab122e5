/*
 * Works out from a file's name which icon stands for it, and writes byte counts in the units and
 * number style of the current dayjs locale. The icon table is turned round once, at load, from
 * lists of endings to one entry per ending, so a lookup is a single step. The check for videos
 * goes through the same lookup.
 */
import { FileIcon } from '@/core/constants';
import { dayjs } from '@/core/formats';

const VIDEO = 'mkv avi mov wmv webm mp4 mpg mpeg';
const ICONS: Readonly<Record<string, FileIcon>> = Object.fromEntries(
  (
    [
      [FileIcon.VIDEO, VIDEO],
      [FileIcon.PICTURE, 'gif png jpg jpeg webp'],
      [FileIcon.PDF, 'pdf'],
      [FileIcon.AUDIO, 'aac m4a mp3 ogg wav wma'],
      [FileIcon.TEXT, 'txt text'],
      [FileIcon.EXCEL, 'xls xlsx'],
      [FileIcon.WORD, 'doc docx'],
      [FileIcon.POWERPOINT, 'ppt pptx'],
      [FileIcon.CODE, 'js rb rs java c cpp'],
    ] as const
  ).flatMap(([icon, extensions]) => extensions.split(' ').map((extension) => [extension, icon])),
);

export function getIconForFile(fileName: string): FileIcon {
  const extension = /\.([^.]*)$/.exec(fileName)?.[1]?.toLowerCase() ?? '';
  // Only the table's own keys count: "x.constructor" would otherwise find what every object
  // inherits. A name without a dot, or ending in one, gives '' and so the plain file icon.
  return (Object.hasOwn(ICONS, extension) && ICONS[extension]) || FileIcon.FILE;
}

export const isVideoFile = (fileName: string): boolean => getIconForFile(fileName) === FileIcon.VIDEO;

const UNITS = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];
const FRENCH_UNITS = ['octets', 'Ko', 'Mo', 'Go', 'To', 'Po', 'Eo', 'Zo', 'Yo'];

/** A size in words: 1.5 KB (1,5 KB in German, 1,5 Ko in French), 1000 Bytes. Units are multiples of 1024. */
export function formatBytes(bytes: number | string | null | undefined, decimals = 2): string {
  const size = Number(bytes);
  const units = dayjs.locale() === 'fr' ? FRENCH_UNITS : UNITS;
  // Put this way round, the test also catches NaN, which "x" and undefined become.
  if (!(size > 0)) return `0 ${units[0]}`;
  // Each unit spans ten powers of two: 1536 has log2 of about 10.6, hence unit 1 and 1.5 KB. The
  // lower bound keeps fractions of a byte in the first unit.
  const unit = Math.min(Math.max(Math.floor(Math.log2(size) / 10), 0), units.length - 1);
  const amount = Number((size / 1024 ** unit).toFixed(Math.max(decimals, 0)));
  const form = { useGrouping: false, maximumFractionDigits: 20 };
  return `${amount.toLocaleString(dayjs.locale(), form)} ${units[unit]}`;
}
