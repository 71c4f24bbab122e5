export { ParticipantSection } from './ParticipantSection';
export { type GalleryPage, type GalleryPages, type GalleryRequest, MinPageSize } from './SectionReader';
