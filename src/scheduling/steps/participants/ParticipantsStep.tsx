import { useSchedulingForm } from '../../details';

/** Who comes: contacts, groups, and people whose address is typed. */
export function ParticipantsStep() {
  const form = useSchedulingForm();
  const people = form.getParticipantNamesAndRoles();
  return <p className="fs-exclude">{people.map(({ participantNames }) => participantNames).join(', ')}</p>;
}
