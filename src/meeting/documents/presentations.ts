/*
 * Enters documents and media files as two kinds of presentation, each with the store it depends
 * on, a test for being active, the file's id, a way to stop it and the content to draw. The
 * entries hand over functions rather than values, so the state is read when they are called.
 */
import { MediaActions, MediaStreamStore } from '@/media';
import { Presentations } from '@/meeting/state';
import { DocumentPresentationActions } from './DocumentPresentationActions';
import { LatePresentDocument, LatePresentMediaFile } from './lateContents';
import { SharableDocument } from './SharableDocument';

/** Gives documents, films and sounds their place on the stage. */
Presentations.add('document', {
  store: SharableDocument,
  // A document that is still loading counts too, so the entry is active before presenting has
  // begun.
  isActive: () => SharableDocument.isPresenting() || SharableDocument.isLoadingDoc(),
  getPresenterId: SharableDocument.getPresenterParticipantId,
  getFileId: () => SharableDocument.getCurrentDocument()?.drive_file_id,
  stop: DocumentPresentationActions.stopPresenting,
  Content: LatePresentDocument,
});
Presentations.add('mediaFile', {
  store: MediaStreamStore,
  isActive: () => MediaStreamStore.getMediaFileBeingPresented() !== null,
  getFileId: () => MediaStreamStore.getMediaFileBeingPresented()?.id,
  stop: MediaActions.closePresentMediaControls,
  Content: LatePresentMediaFile,
});
