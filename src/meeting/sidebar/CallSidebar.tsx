/*
 * Draws the panel of the active tab beside the stage, or nothing while no tab is active. The tab
 * comes from SidebarStore and the component for it from SidePanels, so this code doesn't know the
 * panels themselves. The props describe the surroundings and reach the panels through
 * SidebarPlaceContext. Clicks in the panel hide the room's controls, and closing it brings them
 * back.
 */
import { useEffect, useMemo, useRef } from 'react';
import { UnreadMessages } from '@/chat';
import { SidebarTab } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ConferenceCallActions, SidebarActions, SidebarStore, SidePanels } from '@/meeting/state';
import { DropSheet } from '@/ui/drop/DropSheet';
import { useFileDrop } from '@/ui/drop/useFileDrop';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { Unavailable } from '@/ui/error/Unavailable';
import { Panel } from '@/ui/frames/Panel';
import { Text } from '@/ui/text';
import { useDroppedFiles } from './chat/useDroppedFiles';
import { fetchPanelsSoon } from './latePanels';
import { type SidebarPlace, SidebarPlaceContext } from './SidebarPlace';
import { useCoveredRoom } from './useCoveredRoom';
import './call-sidebar.css';

const titleOf = (tab: SidebarTab, { isWebinarViewer }: SidebarPlace) =>
  isWebinarViewer && tab === SidebarTab.CHAT
    ? 'sidebar.panels.webinar_chat'
    : (`sidebar.panels.${tab.toLowerCase() as Lowercase<SidebarTab>}` as const);

const { setControlsVisible } = ConferenceCallActions;

/** Whoever comes back from the panel finds the controls. */
function close(): void {
  SidebarActions.hideChat();
  setControlsVisible(true);
}

/**
 * It stays mounted when the tab changes, while the key on Content makes each panel start with
 * fresh state.
 */
function OpenPanel({ tab, place }: { tab: SidebarTab; place: SidebarPlace }) {
  const panel = useRef<HTMLElement>(null);
  // Nothing may be registered for the tab yet. The frame then stands empty and fills once
  // SidePanels reports a change.
  const Content = useStore(SidePanels, () => SidePanels.get(tab)?.Content);
  // Both the Panel and useCoveredRoom get this, so where closing isn't allowed neither of them is
  // given a way to do it.
  const onClose = place.canClose ? close : undefined;
  useCoveredRoom(panel, onClose);
  const { onFilesDropped, disabled } = useDroppedFiles();
  // Beside a live stream no file is taken, whatever useDroppedFiles allows.
  const { isOver, zone } = useFileDrop(onFilesDropped, disabled || place.isLiveStream);
  return (
    <Panel
      ref={panel}
      whole
      title={<Text id={titleOf(tab, place)} />}
      onClose={onClose}
      onClickCapture={() => setControlsVisible(false)}
      {...zone}
    >
      {/* whatever fails in here, the call goes on */}
      <ErrorBoundary place={tab} errorPage={<Unavailable />}>
        {Content && <Content key={tab} />}
      </ErrorBoundary>
      {isOver && <DropSheet />}
    </Panel>
  );
}

/** What stands beside the stage: one of the panels that were handed in, or nothing. */
export function CallSidebar({
  isLiveStream = false,
  isWebinarViewer = false,
  interceptChat = false,
  showAttendeeList = false,
  canClose = !isLiveStream || isWebinarViewer,
}: Partial<SidebarPlace>) {
  const tab = useStore(SidebarStore, SidebarStore.getActiveTab);
  // Runs once after the first drawing, even if no tab is open, so that the panels' code can be on
  // its way before somebody wants one.
  useEffect(fetchPanelsSoon, []);
  // whoever turns to somebody, from wherever in the room, wants to write to them
  useStore(UnreadMessages, null, {
    event: 'ENTER_PRIVATE_CHAT_ROOM',
    onEvent: () => SidebarActions.showChat(),
  });
  // The same object is kept while the five values are the same; a new one on each drawing would
  // redraw every reader of the context. If canClose isn't given, a live stream alone makes it
  // false, and a live stream with isWebinarViewer makes it true.
  const place = useMemo(
    () => ({ isLiveStream, isWebinarViewer, interceptChat, showAttendeeList, canClose }),
    [isLiveStream, isWebinarViewer, interceptChat, showAttendeeList, canClose],
  );
  return (
    <SidebarPlaceContext value={place}>{tab && <OpenPanel tab={tab} place={place} />}</SidebarPlaceContext>
  );
}
