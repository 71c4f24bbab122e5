import './presentations';

export { DocumentPresentationActions, tellWhoEnded } from './DocumentPresentationActions';
export { presentFile } from './presentFile';
export { presentFiles } from './presentFiles';
export { SharableDocument } from './SharableDocument';
