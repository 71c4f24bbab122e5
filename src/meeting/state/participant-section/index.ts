export { ParticipantSection } from './ParticipantSection';
export { type GalleryPage, type GalleryRequest, MinPageSize } from './SectionReader';
