import { type ComponentType, createContext, useContext } from 'react';
import type { DriveFile } from '@/drive';
import { NoMessageInfo } from '../rendering/ChatInfoBoxes';

export interface PresentButtonProps {
  readonly driveFile: DriveFile;
  /** Whether it stands in the file's preview, which closes before the file is presented. */
  readonly previewModal?: boolean;
  /** Words beside the glyph. */
  readonly label?: boolean;
}

/** What a meeting adds to its chat. Outside one there is nothing to present, and nobody to name. */
export interface ChatSurroundings {
  readonly conferenceId?: number | undefined;
  readonly currentParticipant?:
    | { readonly id: number; readonly person_id?: number | null; readonly isModerator?: boolean }
    | undefined;
  readonly documentPresentation?:
    | { readonly drive_file_id?: number | null; readonly presenter_id?: number | null }
    | undefined;
  readonly driveFilePresentation?: { readonly id: number } | undefined;
  /** What somebody in the meeting is called. Without it, people are colleagues. */
  readonly getPersonName?: (personId: number) => string | undefined;
  stopPresenting(driveFile: DriveFile): void;
  /** What shows in a room without messages. */
  readonly noMessage: ComponentType;
  readonly presentButton: ComponentType<PresentButtonProps>;
}

export const ChatContext = createContext<ChatSurroundings>({
  stopPresenting: () => undefined,
  noMessage: NoMessageInfo,
  presentButton: () => null,
});
export const useChatContext = () => useContext(ChatContext);
