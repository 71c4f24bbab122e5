import type { ReactNode } from 'react';
import type { Outcome } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Button } from '../button/Button';
import { LoadingButton } from '../button/LoadingButton';
import { classes } from '../classes';
import { rememberPlace } from '../navigation/rememberPlace';
import { Text } from '../text';
import { GuidedForm } from './GuidedForm';
import type { Saving } from './useSaving';
import './saving-form.css';

type Props = {
  saving: Saving;
  /** Sends what was filled in. Without it there is no button: the fields save themselves by `saving.save`. */
  onSave?: ((entries: FormData) => Promise<Outcome | undefined>) | undefined;
  /** Asks first; nothing is sent without a yes. */
  confirm?: () => Promise<boolean>;
  /** What its button says. */
  saveText?: MessageId;
  /** False while what is filled in can't be saved. */
  canSave?: boolean;
  /** Called when it was saved, to empty fields for instance, or to go on: not for those who have gone already. */
  onSaved?: () => void;
  /** Longer than a window: what came of the save and the button stay in sight. */
  isLong?: boolean;
  /** Leaves the form unsaved, by a button beside "Save". */
  back?: () => void;
  /** What that button says. */
  backText?: MessageId;
  /** More quiet buttons, after these. */
  actions?: ReactNode;
  children: ReactNode;
};

/**
 * What came of the last save, the fields, the button. An error about a field stands at it.
 *
 *   const saving = useSaving('settings.chimes.save_success');
 *   <SavingForm saving={saving} onSave={() => AccountActions.changeConferenceSettings({ … })}>…</SavingForm>
 */
export function SavingForm({
  saving,
  onSave,
  confirm,
  saveText = 'buttons.save',
  canSave = true,
  onSaved,
  isLong,
  back,
  backText = 'buttons.back',
  actions,
  children,
}: Props) {
  const { notice, setNotice, isSaving, save } = saving;
  const submit = async (entries: FormData) => {
    if (!onSave || isSaving || !canSave || (confirm && !(await confirm()))) return;
    const isStillHere = rememberPlace();
    await save(async () => {
      const outcome = await onSave(entries);
      if (outcome?.error === undefined && isStillHere()) onSaved?.();
      return outcome;
    });
  };
  return (
    <GuidedForm
      className={classes('stack stack--wide', isLong && 'saving-form--long')}
      notice={notice}
      onNotice={setNotice}
      onSubmit={submit}
      speaksBelow={!onSave}
    >
      {children}
      {(onSave || back || actions) && (
        <div className="line line--wrap">
          {onSave && (
            <LoadingButton
              text={<Text id={saveText} />}
              loadingText={<Text id="buttons.saving" />}
              loading={isSaving}
              disabled={!canSave}
            />
          )}
          {back && (
            <Button id="back" look="tertiary" onClick={back}>
              <Text id={backText} />
            </Button>
          )}
          {actions}
        </div>
      )}
    </GuidedForm>
  );
}
