/*
 * Edits four account flags about sounds in a phone conference: the chimes, the announcing of
 * names, and two refinements of the announcing. The toggles change local state, and the save sends
 * all four at once. The two refinements can be changed only while names are announced, but they
 * keep their values when that is switched off.
 */
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { Toggle } from '@/ui/form/Toggle';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** What is played when people come and go. */
export function ChimesSettings() {
  const saving = useSaving('settings.chimes.save_success');
  // The values bear the names of the request's fields, so that `save` can pass them on in
  // shorthand. Renaming one here means writing its key out there.
  const [entry_chime, setChimes] = useEdited(useStore(Account, Account.hasEntryChimes));
  const [name_announce, setAnnounce] = useEdited(useStore(Account, Account.hasNameAnnounce));
  const [name_announce_on_exit, setOnExit] = useEdited(useStore(Account, Account.hasNameAnnounceOnExit));
  const [name_announce_to_mods_only, setToModeratorsOnly] = useEdited(
    useStore(Account, Account.hasNameAnnounceToModsOnly),
  );
  // The values go out as they stand, also those behind a disabled toggle. With `name_announce`
  // false and `name_announce_on_exit` true, exactly that is sent, so the refinement is still
  // chosen when announcing is switched on again.
  const save = () =>
    AccountActions.changeConferenceSettings({
      entry_chime,
      name_announce,
      name_announce_on_exit,
      name_announce_to_mods_only,
    });
  return (
    <SavingForm saving={saving} onSave={save}>
      <div className="stack stack--tight quiet">
        <p>
          <Text id="settings.chimes.description" />
        </p>
        <p>
          <Text id="settings.chimes.toggle_description" />
        </p>
      </div>
      <div className="stack stack--tight">
        <Toggle name="chimes" checked={entry_chime} onChange={() => setChimes(!entry_chime)}>
          <Text id="settings.chimes.entry_exit_chimes" />
        </Toggle>
        <Toggle name="name-announce" checked={name_announce} onChange={() => setAnnounce(!name_announce)}>
          <Text id="settings.chimes.name_announce" />
        </Toggle>
        <Toggle
          name="name-announce-on-exit"
          checked={name_announce_on_exit}
          disabled={!name_announce}
          onChange={() => setOnExit(!name_announce_on_exit)}
        >
          <Text id="settings.chimes.name_announce_on_exit" />
        </Toggle>
        <Toggle
          name="name-announce-to-mods-only"
          checked={name_announce_to_mods_only}
          disabled={!name_announce}
          onChange={() => setToModeratorsOnly(!name_announce_to_mods_only)}
        >
          <Text id="settings.chimes.name_announce_to_mods_only" />
        </Toggle>
      </div>
    </SavingForm>
  );
}
