export { LastingVideo } from './LastingVideo';
export { LastingVideos } from './LastingVideos';
