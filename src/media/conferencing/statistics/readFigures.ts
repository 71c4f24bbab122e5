import type { SharedFigures } from '../signalling/protocol';
import type { UpDown } from '../types';

const isNumber = (value: unknown) => value === undefined || Number.isFinite(value);
const isPair = (value: Partial<UpDown> | undefined) =>
  value === undefined || (isNumber(value.upload) && isNumber(value.download));

/** What another page says of its connection. It may say anything, and the screen shows it: throws on what is no figure. */
export function readFigures(said: SharedFigures): SharedFigures {
  const { rtt, serverRegion, quality, bitrate, packetLoss, bandwidth } = said;
  const areFigures =
    [rtt, quality].every(isNumber) &&
    [bitrate, bitrate?.audio, bitrate?.video, packetLoss, bandwidth].every(isPair) &&
    (serverRegion === undefined || typeof serverRegion === 'string');
  if (!areFigures) throw new TypeError('These are no figures of a connection.');
  return { rtt, serverRegion, quality, bitrate, packetLoss, bandwidth };
}
