/*
 * Draws the menu for sound: the microphones, then the place where the others are heard, then the
 * way to the settings. Lists and selected ids are read from the media stores through useStore and
 * a choice goes out through MediaDeviceActions, so no selection is kept here. The part for the
 * speakers takes one of three forms, depending on what the platform offers.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import {
  AudioInputStore,
  AudioOutputStore,
  MediaActions,
  MediaDeviceActions,
  MediaStreamStore,
} from '@/media';
import { openSettings } from '@/meeting/commands';
import { Menu, MenuItem, MenuSection } from '@/ui/menu';
import { Text, useMessage } from '@/ui/text';
import { CommandItem } from './CommandItem';
import { DeviceChoices } from './DeviceChoices';

/** The choice of the microphone, and of where the viewer hears the others. */
export function AudioDeviceMenu() {
  const microphones = useStore(AudioInputStore, AudioInputStore.getAll);
  const microphone = useStore(AudioInputStore, () => AudioInputStore.getSelectedDeviceId());
  return (
    <Menu>
      <DeviceChoices
        title="select_devices_modal.microphone"
        devices={microphones}
        selected={microphone}
        none="select_devices_modal.errors.no_mic"
        onChoose={(deviceId) => {
          // saveDevices is handed no id, so the new choice is set before it is called.
          MediaDeviceActions.setAudioInputDevice(deviceId);
          MediaDeviceActions.saveDevices();
        }}
      />
      <Speakers />
      <MenuSection title={<Text id="button_bar.settings.more" />}>
        <CommandItem command={openSettings} />
      </MenuSection>
    </Menu>
  );
}

function Speakers() {
  const say = useMessage();
  const speakers = useStore(AudioOutputStore, AudioOutputStore.getAll);
  const speaker = useStore(AudioOutputStore, () => AudioOutputStore.getSelectedDeviceId());
  const isLoud = useStore(MediaStreamStore, MediaStreamStore.isSpeaker, { event: 'TOGGLE_SPEAKER_CHANGE' });
  const title = <Text id="select_devices_modal.speaker" />;
  // Asked before the output API: where this holds, there are two fixed choices and the list of
  // speakers is not used. Any key but 'loudspeaker' passes false to toggleSpeaker.
  if (MediaStreamStore.hasAudioToggle())
    return (
      <MenuSection
        title={title}
        chosen={[isLoud ? 'loudspeaker' : 'earpiece']}
        onChoose={([chosen]) => MediaActions.toggleSpeaker(chosen === 'loudspeaker')}
      >
        <MenuItem id="loudspeaker" textValue={say('button_bar.speaker_tooltip')}>
          <Text id="button_bar.speaker_tooltip" />
        </MenuItem>
        <MenuItem id="earpiece" textValue={say('button_bar.speaker_off_tooltip')}>
          <Text id="button_bar.speaker_off_tooltip" />
        </MenuItem>
      </MenuSection>
    );
  // A single entry without onChoose, so there is nothing to switch. An empty list ends here too,
  // which means DeviceChoices below gets at least one speaker and its text for none does not come
  // up.
  if (!Platform.supportsAudioOutputAPI() || speakers.length === 0)
    return (
      <MenuSection title={title} chosen={['system']}>
        <MenuItem
          id="system"
          textValue={say('select_devices_modal.os_default')}
          note={<Text id="select_devices_modal.audio_in_os" />}
        >
          <Text id="select_devices_modal.os_default" />
        </MenuItem>
      </MenuSection>
    );
  return (
    <DeviceChoices
      title="select_devices_modal.speaker"
      devices={speakers}
      selected={speaker}
      none="select_devices_modal.os_default"
      onChoose={(deviceId) => {
        MediaDeviceActions.setAudioOutputDevice(deviceId);
        MediaDeviceActions.saveDevices();
      }}
    />
  );
}
