/*
 * Turns the picker's calls into dispatched actions and gives the dispatcher the types of their
 * payloads. Opening it puts the asker's callback into the payload, so the answer goes back through
 * whoever handles the actions and not through a return value. The three functions for sources are
 * passed on from DesktopPicker as they are.
 */
import { dispatch } from '@/core/dispatcher';
import { DesktopPicker, type DesktopSourceType } from './DesktopPicker';

/** What the asker can share. */
export interface DesktopPickerOptions {
  readonly sourceTypes: readonly DesktopSourceType[];
}

/** Gets the chosen source, or an empty id when nothing was chosen. */
export type OnSourceChoose = (
  sourceId: string,
  sourceType?: DesktopSourceType,
  screenShareAudio?: boolean,
) => void;

/**
 * Merged into the dispatcher's own interface, so a handler elsewhere gets these payload types
 * without importing them from here.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    DESKTOP_PICKER_SHOW: { options: DesktopPickerOptions; onSourceChoose: OnSourceChoose };
    /** Shares this source. */
    DESKTOP_PICKER_SELECT_SOURCE: { sourceId: string };
    DESKTOP_PICKER_SET_TYPE: { sourceType: DesktopSourceType };
    DESKTOP_PICKER_SET_SCREENSHARE_AUDIO: { screenShareAudio: boolean };
    /** Marks this source. */
    DESKTOP_PICKER_SET_SELECTED_SOURCE: { sourceId: string };
  }
}

/** The desktop shell's choice of screens and windows. */
export const DesktopPickerActions = {
  getSources: DesktopPicker.getSources,
  startPollingSources: DesktopPicker.startPollingSources,
  stopPollingSources: DesktopPicker.stopPollingSources,

  show: (options: DesktopPickerOptions, onSourceChoose: OnSourceChoose) =>
    dispatch({ type: 'DESKTOP_PICKER_SHOW', options, onSourceChoose }),
  hide: () => dispatch({ type: 'DESKTOP_PICKER_HIDE' }),
  // Ends the choice with this id, whereas setSelectedSource moves the mark and leaves the picker
  // open.
  selectSource: (sourceId: string) => dispatch({ type: 'DESKTOP_PICKER_SELECT_SOURCE', sourceId }),
  setType: (sourceType: DesktopSourceType) => dispatch({ type: 'DESKTOP_PICKER_SET_TYPE', sourceType }),
  setScreenShareAudio: (screenShareAudio: boolean) =>
    dispatch({ type: 'DESKTOP_PICKER_SET_SCREENSHARE_AUDIO', screenShareAudio }),
  setSelectedSource: (sourceId: string) => dispatch({ type: 'DESKTOP_PICKER_SET_SELECTED_SOURCE', sourceId }),
};
