export function ParticipantsPanel() {
  return <div className="panel__body" />;
}
