/** The player of streams without subtitles and second sound tracks, which are no part of ours. */
declare module 'hls.js/light' {
  export { default } from 'hls.js';
}
