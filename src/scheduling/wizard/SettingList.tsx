import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { useSchedulingForm } from '../details';
import type { SettingId } from './Step';
import { settings } from './steps';

interface Props {
  open: (id: SettingId) => void;
  /** The setting that was open before. */
  seen: SettingId | undefined;
}

/** Settings that needn't be asked about: each line says how it is, and opens to change it. */
export function SettingList({ open, seen }: Props) {
  const say = useMessage();
  useSchedulingForm();
  return (
    <div>
      <h2 className="plan__set">
        <Text id="schedule.already_set" />
      </h2>
      <ul>
        {settings
          .filter(({ isListed }) => isListed())
          .map(({ id, label, value }) => (
            <li key={id}>
              <button
                type="button"
                id={`${id}_button`}
                className="plan__entry"
                // biome-ignore lint/a11y/noAutofocus: whoever comes back from a setting goes on where they were
                autoFocus={id === seen}
                onClick={() => open(id)}
              >
                <span>
                  <Text id={label} />
                </span>
                <span className="plan__value fs-exclude">{value(say)}</span>
                <Icon name="chevron-right" size="small" />
              </button>
            </li>
          ))}
      </ul>
    </div>
  );
}
