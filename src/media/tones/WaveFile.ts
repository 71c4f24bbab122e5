/*
 * Puts a 44-byte header before samples of one byte each, and offers the result as bytes and as a
 * data URI. The constructor fills in the sizes and rates first, since the header is written from
 * those fields, then copies the samples in behind it and encodes the whole.
 */
import { toBase64 } from '../toBase64';

const HEADER_BYTES = 44;

/** A sound as a file: 8 bits a sample, without compression. */
export class WaveFile {
  readonly chunkId = 'RIFF';
  readonly chunkSize: number;
  readonly format = 'WAVE';
  readonly subChunk1Id = 'fmt ';
  readonly subChunk1Size = 16;
  /** Plain samples. */
  readonly audioFormat = 1;
  readonly numChannels: number;
  readonly sampleRate: number;
  readonly byteRate: number;
  readonly blockAlign: number;
  readonly bitsPerSample = 8;
  readonly subChunk2Id = 'data';
  readonly subChunk2Size: number;
  readonly wav: Uint8Array;
  readonly dataURI: string;

  /** Takes samples from 0 to 255; 127 is silence. Of several channels, one sample of each in turn. */
  constructor(samples: ArrayLike<number>, sampleRate = 48_000, numChannels = 1) {
    this.numChannels = numChannels;
    this.sampleRate = sampleRate;
    this.blockAlign = (numChannels * this.bitsPerSample) / 8;
    this.byteRate = sampleRate * this.blockAlign;
    this.subChunk2Size = (samples.length * this.bitsPerSample) / 8;
    // Counts only what follows this field, so the first 8 bytes are left out: 96,000 samples give
    // 36 + 96,000 = 96,036.
    this.chunkSize = HEADER_BYTES - 8 + this.subChunk2Size;
    this.wav = new Uint8Array(HEADER_BYTES + samples.length);
    this.#writeHeader();
    // A Uint8Array drops fractions and wraps around: 256 would become 0, so samples must be in
    // range beforehand.
    this.wav.set(samples, HEADER_BYTES);
    this.dataURI = `data:audio/wav;base64,${toBase64(this.wav)}`;
  }

  /**
   * Each helper writes at `offset` and moves it on, so the order of the calls is the layout.
   * Numbers are little-endian.
   */
  #writeHeader(): void {
    const view = new DataView(this.wav.buffer);
    let offset = 0;
    const text = (value: string) => {
      for (const character of value) view.setUint8(offset++, character.charCodeAt(0));
    };
    const long = (value: number) => {
      view.setUint32(offset, value, true);
      offset += 4;
    };
    const short = (value: number) => {
      view.setUint16(offset, value, true);
      offset += 2;
    };
    text(this.chunkId);
    long(this.chunkSize);
    text(this.format);
    text(this.subChunk1Id);
    long(this.subChunk1Size);
    short(this.audioFormat);
    short(this.numChannels);
    long(this.sampleRate);
    long(this.byteRate);
    short(this.blockAlign);
    short(this.bitsPerSample);
    text(this.subChunk2Id);
    long(this.subChunk2Size);
  }
}
