/*
 * Draws the picker from its store and sends each press back as an action, so the type, the mark
 * and the audio choice live in the store and only the failure flag is kept here. While the dialog
 * is mounted an effect polls for sources of the current type. They arrive through the store,
 * become radio buttons, and the marked one is what the confirm button shares.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import type { DesktopSource } from '@/core/platform';
import { Alert } from '@/ui/alert/Alert';
import { Checkbox } from '@/ui/form/Checkbox';
import { Segments } from '@/ui/form/Segments';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { DesktopPickerActions } from './DesktopPickerActions';
import { DesktopPickerStore } from './DesktopPickerStore';
import './desktop-picker.css';

const { startPollingSources, stopPollingSources } = DesktopPickerActions;

/**
 * An object is taken for an image that can write itself as a data URL; anything else goes to the
 * picture's src unchanged.
 */
const pictureOf = ({ thumbnail }: DesktopSource) =>
  typeof thumbnail === 'object' ? thumbnail.toDataURL() : thumbnail;

/** The desktop shell has no chooser of its own for what to share: this is it. */
export function DesktopPickerModal() {
  const say = useMessage();
  const options = useStore(DesktopPickerStore, DesktopPickerStore.getOptions);
  const type = useStore(DesktopPickerStore, DesktopPickerStore.getType);
  const sources = useStore(DesktopPickerStore, DesktopPickerStore.getSources);
  const selected = useStore(DesktopPickerStore, DesktopPickerStore.getSelectedSource);
  const hasAudio = useStore(DesktopPickerStore, DesktopPickerStore.screenShareAudio);
  const [isFailed, setFailed] = useState(false);
  // The store keeps no trace of a failure in its state, so it is caught here as an event and
  // remembered locally until the type changes.
  useStore(DesktopPickerStore, null, { event: 'ERROR', onEvent: () => setFailed(true) });
  // Runs on mounting and at each change of type. Going from screens to windows first runs the
  // returned cleanup, which stops the old polling, then forgets the old failure and asks for
  // windows. Without the cleanup, polling would also go on after the dialog is gone.
  useEffect(() => {
    setFailed(false);
    startPollingSources([type]);
    return stopPollingSources;
  }, [type]);
  // a window may have closed since it was marked
  const chosen = sources.find(({ id }) => id === selected);
  // If the mark is on window 2 and the list now holds only window 1, chosen is undefined: no radio
  // button is checked, confirming is disabled and onConfirm does nothing.
  return (
    <ConfirmModal
      title={<Text id="desktop_picker.modal.title" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={DesktopPickerActions.hide}
      confirm={<Text id="desktop_picker.modal.confirm" />}
      disabledConfirm={!chosen}
      onConfirm={() => chosen && DesktopPickerActions.selectSource(chosen.id)}
    >
      <div className="stack">
        <Segments
          label={say('desktop_picker.modal.title')}
          value={type}
          onChange={DesktopPickerActions.setType}
          options={(options?.sourceTypes ?? []).map((value) => ({
            value,
            label: <Text id={`desktop_picker.tabs.${value}`} />,
          }))}
        />
        <Alert open={isFailed} type="error" message={<Text id="desktop_picker.error.get" />} />
        {sources.length === 0 && !isFailed && <Loading />}
        <fieldset className="desktop-sources" aria-label={say(`desktop_picker.tabs.${type}`)}>
          {sources.map((source) => (
            <label key={source.id} className="desktop-sources__item">
              <input
                type="radio"
                name="desktopSource"
                checked={source === chosen}
                onChange={() => DesktopPickerActions.setSelectedSource(source.id)}
              />
              <img className="desktop-sources__picture" src={pictureOf(source)} alt="" />
              <span className="desktop-sources__name fs-exclude">{source.name}</span>
            </label>
          ))}
        </fieldset>
        <Checkbox
          checked={hasAudio}
          onChange={({ target }) => DesktopPickerActions.setScreenShareAudio(target.checked)}
        >
          <Text id="desktop_picker.share_audio" />
        </Checkbox>
      </div>
    </ConfirmModal>
  );
}
