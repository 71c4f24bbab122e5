import { useSchedulingForm } from '../../details';
import { AirFacts } from '../../options/AirFacts';
import { becomesEpisode } from '../recording/recording';

/** What the meeting that is being planned records and sends out by itself. Guests don't get these lines. */
export function PlannedAir() {
  const form = useSchedulingForm();
  return (
    <dl className="facts small">
      <AirFacts
        isWebinar={form.get('isWebinar')}
        autoRecord={form.get('autoRecord')}
        autoRecordType={form.get('autoRecordType')}
        autoStream={form.get('autoStream')}
        becomesEpisode={becomesEpisode()}
        chat={form.get('chat')}
      />
    </dl>
  );
}
