/*
 * Confirms the removal of one person and carries it out, as a kick or, if the box is checked, as a
 * block. After confirming, the modal closes at once, and a wait on the participants reports a
 * request that had no effect.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { awaitChange } from '@/meeting/commands/awaitChange';
import { sayNoEffect } from '@/meeting/commands/participants/sayNoEffect';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { Checkbox } from '@/ui/form/Checkbox';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';

/** Takes them out, and says so if nothing comes of it. */
function remove(id: number, blocks: boolean): void {
  // A block counts once the record says so; a kick counts once no active human is left. For
  // somebody whose record is gone, a kick is therefore done and a block is not.
  const isDone = () => {
    const one = ParticipantStore.get(id);
    return blocks ? one?.blocked === true : !one?.activeHuman;
  };
  // The wait looks for a change. If the goal were reached already, nothing would change and a
  // false "no effect" would appear. It starts before the request, so that even an immediate answer
  // is noticed.
  if (!isDone())
    awaitChange([ParticipantStore], isDone, (hasChanged) => {
      if (!hasChanged) sayNoEffect(id);
    });
  if (blocks) ParticipantActions.block(id);
  else ParticipantActions.kick(id);
}

/** Asks before somebody is taken out of the meeting, and whether they may come back. */
export function KickParticipantModal({ id }: { id: number }) {
  const [blocks, setBlocks] = useState(false);
  // whoever goes meanwhile is named still
  const [name] = useState(() => ParticipantStore.get(id)?.name ?? '');
  const isWatchParty = useStore(Organization, Organization.isWatchParty);
  const isTester = useStore(Features, () => Features.enabled('FEATURE_FLAG_WATCH_PARTY_TESTER'));
  // Either the organization or the tester flag is enough for the watch party's texts; title and
  // button stay the same.
  const kind = isWatchParty || isTester ? 'confirm_kick_watchparty_modal' : 'confirm_kick_participant_modal';
  return (
    <ConfirmModal
      size="small"
      role="alertdialog"
      title={<Text id="confirm_kick_participant_modal.title" values={{ name }} />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={ModalActions.hide}
      confirm={
        <span className="button__name fs-exclude">
          <Text id="confirm_kick_participant_modal.kick" values={{ name }} />
        </span>
      }
      confirmType="error"
      onConfirm={() => {
        // The wait belongs to no component, so it goes on after the modal is gone.
        remove(id, blocks);
        ModalActions.hide();
      }}
    >
      <div className="stack">
        <p>
          <Text id={`${kind}.description`} />
        </p>
        <Checkbox id="block-participant" checked={blocks} onChange={() => setBlocks(!blocks)}>
          <Text id={`${kind}.block`} />
        </Checkbox>
        <p className="small quiet">
          <em>
            <Text id={`${kind}.block_note`} />
          </em>
        </p>
      </div>
    </ConfirmModal>
  );
}
