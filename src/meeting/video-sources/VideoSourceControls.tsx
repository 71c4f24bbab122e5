/*
 * Shows a checkbox for each camera of the room and sends only the changed ones when applied.
 * `held` is the list as it was on opening, `sources` the copy that the checkboxes edit; the
 * difference between them is what goes to the channel. Cancelling just hides the dialog, so the
 * edits are lost with it.
 */
import { useState } from 'react';
import { VideoSourceStore } from '@/media';
import { WhiteboardActions } from '@/meeting/whiteboard';
import { Alert } from '@/ui/alert/Alert';
import { Checkbox } from '@/ui/form/Checkbox';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { VideoSourcesChannel } from './VideoSourcesChannel';

/** The choice of the room's cameras that everybody sees. */
export function VideoSourceControls() {
  // Never set again, so later news in the store changes neither this list nor the checkboxes.
  const [held] = useState(VideoSourceStore.all);
  const [sources, setSources] = useState(held);
  // Places can be compared because toggling maps the list and keeps its order. With A on and B
  // off, ticking B sends only B; ticking it twice sends nothing.
  const apply = () => {
    // another moderator may have chosen the others since
    const changed = sources.filter(({ broadcast }, place) => broadcast !== held[place]?.broadcast);
    if (changed.length > 0) {
      VideoSourcesChannel.update(changed);
      // what was drawn belongs to a picture that isn't there any more
      WhiteboardActions.clearVideoAnnotations();
    }
    ModalActions.hide();
  };
  // Without cameras there is nothing to apply, so a warning replaces the list and the confirm
  // label is left out.
  const isEmpty = sources.length === 0;
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="video_source_controls.heading" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={ModalActions.hide}
      confirm={!isEmpty && <Text id="buttons.apply" />}
      onConfirm={apply}
    >
      {isEmpty ? (
        <Alert open type="warning" message={<Text id="video_source_controls.no_video_sources" />} />
      ) : (
        <fieldset className="stack stack--tight">
          <legend>
            <Text id="video_source_controls.description" />
          </legend>
          {sources.map(({ id, display_name, broadcast }) => (
            <Checkbox
              key={id}
              id={`video-sources-checkbox-${id}`}
              name={`video-sources-checkbox-${id}`}
              checked={broadcast}
              onChange={() =>
                setSources(sources.map((one) => (one.id === id ? { ...one, broadcast: !broadcast } : one)))
              }
            >
              {display_name}
            </Checkbox>
          ))}
        </fieldset>
      )}
    </ConfirmModal>
  );
}
