import type { MessageId } from '@/locales';
import type { DeviceEntry } from '@/media';
import { CameraPreview } from '@/media/screens';
import { MenuItem, MenuSection } from '@/ui/menu';
import { Text } from '@/ui/text';
import './device-choices.css';

type Props = {
  title: MessageId;
  devices: readonly DeviceEntry[];
  selected: string | undefined;
  /** What stands there while there is none. */
  none: MessageId;
  onChoose: (deviceId: string) => void;
  /** Shows what each camera sees. */
  hasPreviews?: boolean;
};

/** The devices of one kind, in a menu; the one in use is ticked. */
export function DeviceChoices({ title, devices, selected, none, onChoose, hasPreviews = false }: Props) {
  // "default" is a microphone and a speaker, but a key only once
  const keyOf = (deviceId: string) => `${title}/${deviceId}`;
  if (devices.length === 0)
    return (
      <MenuSection title={<Text id={title} />}>
        <MenuItem disabled id={keyOf('none')}>
          <Text id={none} />
        </MenuItem>
      </MenuSection>
    );
  return (
    <MenuSection
      title={<Text id={title} />}
      chosen={selected === undefined ? [] : [keyOf(selected)]}
      onChoose={([key]) => key && onChoose(key.slice(keyOf('').length))}
    >
      {devices.map(({ deviceId, groupId, label }) => (
        <MenuItem
          key={deviceId}
          id={keyOf(deviceId)}
          textValue={label}
          note={
            hasPreviews && (
              <span className="device-choices__picture">
                <CameraPreview deviceId={deviceId} groupId={groupId} />
              </span>
            )
          }
        >
          {label}
        </MenuItem>
      ))}
    </MenuSection>
  );
}
