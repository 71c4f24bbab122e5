import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { useSchedulingForm } from '../details';
import type { SettingId } from './Step';
import { settings } from './steps';

/** What nobody has to be asked: each line says how it is, and opens to change it. */
export function SettingList({ open }: { open: (id: SettingId) => void }) {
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
              <button type="button" id={`${id}_button`} className="plan__entry" onClick={() => open(id)}>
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
