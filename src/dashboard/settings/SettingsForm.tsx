import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { classes } from '@/ui/classes';
import { GuidedForm } from '@/ui/form/GuidedForm';
import { Text } from '@/ui/text';
import type { Saving } from './useAccountSaveAlert';

type Props = {
  saving: Saving;
  /** Sends what was filled in. Without it there is no button: the fields save themselves by `saving.save`. */
  onSave?: ((entries: FormData) => Promise<unknown>) | undefined;
  /** Asks first; nothing is sent without a yes. */
  confirm?: () => Promise<boolean>;
  /** What its button says. */
  saveText?: MessageId;
  /** False while what is filled in can't be saved. */
  canSave?: boolean;
  /** Called when it was saved, to empty fields for instance. */
  onSaved?: () => void;
  /** Longer than a window: what came of the save and the button stay in sight. */
  isLong?: boolean;
  /** Quiet buttons beside "Save". */
  actions?: ReactNode;
  children: ReactNode;
};

/**
 * The body of a panel: what came of the last save, the fields, the button. An error about a field stands at it.
 *
 *   const saving = useAccountSaveAlert(Account, 'settings.chimes.save_success');
 *   <SettingsForm saving={saving} onSave={() => AccountActions.changeConferenceSettings({ … })}>…</SettingsForm>
 */
export function SettingsForm({
  saving,
  onSave,
  confirm,
  saveText = 'buttons.save',
  canSave = true,
  onSaved,
  isLong,
  actions,
  children,
}: Props) {
  const { notice, setNotice, isSaving, save } = saving;
  const submit = async (entries: FormData) => {
    if (!onSave || isSaving || !canSave || (confirm && !(await confirm()))) return;
    if (await save(() => onSave(entries))) onSaved?.();
  };
  return (
    <GuidedForm
      className={classes('stack stack--wide', isLong && 'settings__long')}
      notice={notice}
      onNotice={setNotice}
      onSubmit={submit}
    >
      {children}
      {(onSave || actions) && (
        <div className="line line--wrap">
          {onSave && (
            <LoadingButton
              text={<Text id={saveText} />}
              loadingText={<Text id="buttons.saving" />}
              loading={isSaving}
              disabled={!canSave}
            />
          )}
          {actions}
        </div>
      )}
    </GuidedForm>
  );
}
