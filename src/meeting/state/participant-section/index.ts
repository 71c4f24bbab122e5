export { ParticipantSection } from './ParticipantSection';
export { type GalleryRequest, MinPageSize } from './SectionReader';
