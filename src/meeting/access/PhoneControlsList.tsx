import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import { keypadCommands } from './keypadCommands';
import './phone-controls.css';

/** Whether the viewer leads the meeting that they are in. */
const leadsHere = () =>
  Features.enabled('FEATURE_FLAG_MODERATOR_CONTROLS') &&
  Boolean(ParticipantStore.getCurrent()) &&
  ParticipantStore.isCurrentModerator();

function Commands({ leads, className }: { leads: boolean; className?: string }) {
  useStore(Features, () => Features.getActive());
  return (
    <div className={className}>
      {keypadCommands(leads).map((column) => (
        <dl key={column[0]?.keys} className="phone-controls__column">
          {column.map(({ keys, does }) => (
            <div key={keys} className="phone-controls__command">
              <dt>
                <kbd className="phone-controls__keys">{keys}</kbd>
              </dt>
              <dd>
                <Text id={does} />
              </dd>
            </div>
          ))}
        </dl>
      ))}
    </div>
  );
}

/** What can be keyed in on the phone. In a meeting, only what the viewer may do; `dashboardControl` shows all. */
export function PhoneControlsList({ dashboardControl = false }: { dashboardControl?: boolean }) {
  const leads = useStore(ParticipantStore, leadsHere);
  return (
    <>
      <p className="quiet phone-controls__lead">
        <Text id="phone_controls.description" />
      </p>
      <Commands leads={dashboardControl || leads} className="phone-controls" />
    </>
  );
}

/** All of it, for a host who reads up on it. */
export const SupportPhoneControls = () => <Commands leads />;
