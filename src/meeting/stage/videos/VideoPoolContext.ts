/*
 * Hands the video pool down to the places that show videos; without a provider they get undefined.
 */
import { createContext } from 'react';
import type { VideoPool } from './VideoPool';

export const VideoPoolContext = createContext<VideoPool | undefined>(undefined);
