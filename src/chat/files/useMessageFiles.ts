import { groupBy } from 'es-toolkit';
import { useShallowEqualSelector } from '@/core/slices';
import type { DriveFile } from '@/drive';
import { chatFiles } from './chatFiles';

const NONE: readonly DriveFile[] = [];

/** All files by their message, worked out once for all messages on the screen. */
const byMessage = chatFiles.map({
  resultMapper: (files) => groupBy(files as readonly DriveFile[], (file) => String(file.chat_message_id)),
});

/** The files that hang from a message. */
export const useMessageFiles = (messageId: number | string): readonly DriveFile[] =>
  useShallowEqualSelector((state) => byMessage(state)[String(messageId)] ?? NONE);
