/*
 * Draws a labelled drop-down of devices, or a line of text while the list is empty. The chosen id
 * comes in as `value`, and a change event is turned back into a whole entry of `devices` before
 * `onChoose` hears of it. It keeps no state, so a pick shows once the caller passes the new
 * `value`.
 */
import { type ReactNode, useId } from 'react';
import type { MessageId } from '@/locales';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Text, useMessage } from '@/ui/text';
import type { DeviceEntry } from '../devices/DeviceEntry';
import './device-select.css';

type Props = {
  label: MessageId;
  name: string;
  devices: readonly DeviceEntry[];
  /** What stands in place of the choice while there is none. */
  none: MessageId;
  value: string | undefined;
  /** Nothing when the choice is taken back. */
  onChoose: (device: DeviceEntry | undefined) => void;
  /**
   * Keeps the empty option in the list after a choice and lets it be picked; otherwise it is
   * there, disabled, only while no listed device is chosen.
   */
  isClearable?: boolean;
  disabled?: boolean;
  /** What stands at the end of the label's line. */
  end?: ReactNode;
};

/** One device out of those that there are. */
export function DeviceSelect({
  label,
  name,
  devices,
  none,
  value,
  onChoose,
  isClearable = false,
  disabled,
  end,
}: Props) {
  const id = useId();
  const say = useMessage();
  const hasChoice = devices.length > 0;
  // False also when `value` names a device that is no longer listed: with devices a and b and
  // `value` c, the select asks for a choice instead of showing a as if it were taken.
  const isChosen = devices.some(({ deviceId }) => deviceId === value);
  return (
    <div className="field">
      <div className="device-select__head">
        {hasChoice ? (
          <label className="field__label" htmlFor={id}>
            <Text id={label} />
          </label>
        ) : (
          <span className="field__label">
            <Text id={label} />
          </span>
        )}
        {end}
      </div>
      {hasChoice ? (
        <NativeSelect
          id={id}
          name={name}
          value={isChosen ? value : ''}
          disabled={disabled}
          onChange={({ target }) => onChoose(devices.find((device) => device.value === target.value))}
        >
          {(isClearable || !isChosen) && (
            <option value="" disabled={!isClearable}>
              {say('select_devices_modal.choose')}
            </option>
          )}
          {devices.map((device) => (
            <option key={device.deviceId} value={device.value}>
              {device.label}
            </option>
          ))}
        </NativeSelect>
      ) : (
        <p className="device-select__none">
          <Text id={none} />
        </p>
      )}
    </div>
  );
}
