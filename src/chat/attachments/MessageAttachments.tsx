/*
 * Draws the files that useMessageFiles finds for a message, each through the caller's component
 * and keyed by its id; without files nothing appears.
 */
import { Fragment, type ReactNode } from 'react';
import type { DriveFile } from '@/drive';
import { useMessageFiles } from '../files/useMessageFiles';

type Props = {
  messageId: number | string;
  /** Draws one file. */
  component: (driveFile: DriveFile) => ReactNode;
};

/** What hangs from a message. */
export const MessageAttachments = ({ messageId, component }: Props) =>
  useMessageFiles(messageId).map((file) => <Fragment key={file.id}>{component(file)}</Fragment>);
