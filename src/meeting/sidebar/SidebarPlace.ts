import { createContext, use } from 'react';

/** Where the panel stands, and what follows from that for whatever it shows. In the meeting room all are false. */
export interface SidebarPlace {
  /** Beside a live stream: people watch, and don't take part. */
  readonly isLiveStream: boolean;
  /** Whether the page has a button that opens the panel again. */
  readonly canClose: boolean;
  /** Beside a webinar, for its audience. */
  readonly isWebinarViewer: boolean;
  /** A message isn't sent: the page around the panel does something else first. */
  readonly interceptChat: boolean;
  /** The audience of a webinar sees who else watches. */
  readonly showAttendeeList: boolean;
}

export const SidebarPlaceContext = createContext<SidebarPlace>({
  isLiveStream: false,
  canClose: true,
  isWebinarViewer: false,
  interceptChat: false,
  showAttendeeList: false,
});
export const useSidebarPlace = () => use(SidebarPlaceContext);
