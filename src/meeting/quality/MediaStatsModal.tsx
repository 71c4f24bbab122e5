/*
 * Shows one participant's figures in a modal with three tabs. Both the participant and the figures
 * are followed in their stores, so an open modal changes with each report. The chosen tab picks
 * one list of figures for FigureTable, and a warning takes its place when there are none of that
 * kind.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantStore } from '@/meeting/state';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { ConnectionCause } from './ConnectionCause';
import { FigureTable } from './FigureTable';
import { audioFigures, videoFigures } from './figures';
import { MediaStatsStore } from './MediaStatsStore';

/**
 * One panel serves all three tabs, so each of them names the same id.
 */
const PANEL = 'media-stats-panel';

/** All figures about somebody's sound, picture and shared screen, as they change. */
export function MediaStatsModal({ participantID }: { participantID: number }) {
  const say = useMessage();
  const participant = useStore(ParticipantStore, () => ParticipantStore.get(participantID));
  const { audioStats, videoStats, screenSharingStats } = useStore(MediaStatsStore, () =>
    MediaStatsStore.get(participantID),
  );
  // Counts only when the modal opens: sound that is first reported later does not move the viewer
  // to another tab.
  const [tab, setTab] = useState(audioStats ? 'audio' : 'video');
  // The keys must match the names of the tabs below. A kind without stats gives undefined, which
  // leads to the warning. Extra figures of a shared screen are dropped here already, so the
  // Control key brings up nothing more in that tab.
  const figures = {
    audio: audioStats && audioFigures(audioStats, say),
    video: videoStats && videoFigures(videoStats, say),
    screensharing:
      screenSharingStats && videoFigures(screenSharingStats, say).filter(({ isExtra }) => !isExtra),
  }[tab];
  return (
    <Modal size="small" className="media-stats-modal" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="stats.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        {participant && <ConnectionCause participant={participant} />}
        <Tabs initialTab={tab} onChange={setTab} aria-label={say('stats.title')}>
          <Tab name="audio" aria-controls={PANEL}>
            <Text id="stats.audio" />
          </Tab>
          <Tab name="video" aria-controls={PANEL}>
            <Text id="stats.video" />
          </Tab>
          <Tab name="screensharing" aria-controls={PANEL}>
            <Text id="stats.screen_sharing" />
          </Tab>
        </Tabs>
        <div id={PANEL} role="tabpanel">
          {figures ? (
            <FigureTable figures={figures} />
          ) : (
            <Alert open type="warning" message={<Text id="stats.unavailable" />} />
          )}
        </div>
      </ModalBody>
      <ModalFooter>
        <Button onClick={ModalActions.hide}>
          <Text id="buttons.close" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
