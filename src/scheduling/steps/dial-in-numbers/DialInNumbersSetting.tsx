/*
 * Lets the host choose the dial-in numbers of the invitation and, unless the organization flag is
 * on, whether toll-free ones may be among them. The choice and the selected ids live in the form,
 * and the panel or table below changes them one id at a time. Going back to free numbers also
 * clears away selected ones that aren't free.
 */
import { useState } from 'react';
import { DialInNumberFilter } from '@/core/constants';
import { Features } from '@/core/features';
import { DialInNumbersPricingPanel, DialInNumbersStore, DialInNumberTable } from '@/dial-in-numbers';
import { Radio } from '@/ui/form/Radio';
import { Text } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { SettingPanel } from '../../wizard/SettingPanel';

const { addDialInNumber, removeDialInNumber, setTollFree } = SchedulingDetailsActions;
const { FREE_DIAL_IN_NUMBER, PREMIUM_DIAL_IN_NUMBER } = DialInNumberFilter;

/** Free numbers alone: those that cost something aren't offered any more, so they can't stay chosen either. */
function offerFreeNumbers(selected: readonly number[]) {
  // The setting alone wouldn't touch the numbers already chosen, so the loop below removes them:
  // with 4 and 7 selected and only 4 free, 7 goes and 4 stays.
  setTollFree(false);
  const free = new Set(DialInNumbersStore.searchAndFilter('', FREE_DIAL_IN_NUMBER).map(({ id }) => id));
  for (const id of selected) if (!free.has(id)) removeDialInNumber(id);
}

/** The numbers that stand in the invitation, and whether some of them may cost the host something. */
export function DialInNumbersSetting({ close }: { close: () => void }) {
  const form = useSchedulingForm();
  // Read once when the panel mounts, so a flag that changes meanwhile doesn't swap the table or
  // hide the radios under the host's hands.
  const [[hasPrices, isCompanysChoice]] = useState(() => [
    Features.enabled('FEATURE_FLAG_BILLING_UI'),
    Features.enabled('FEATURE_FLAG_SECTION_ORGANIZATION'),
  ]);
  // Besides the radios this decides the key of the pricing panel. Each switch mounts that panel
  // anew, so that it starts with the initial filter that belongs to the choice, and its select is
  // disabled while only free numbers are offered.
  const tollFree = form.get('tollFree');
  const selected = form.getSelectedDialInIDs();
  return (
    <SettingPanel title="schedule.dialins.title" close={close}>
      {!isCompanysChoice && (
        <fieldset>
          <legend className="unseen">
            <Text id="schedule.options.title" />
          </legend>
          <Radio
            name="toll_free"
            checked={!tollFree}
            onChange={() => offerFreeNumbers(selected)}
            note={<Text id="schedule.options.give_only_free.description" />}
          >
            <Text id="schedule.options.give_only_free" />
          </Radio>
          <Radio
            name="toll_free"
            checked={tollFree}
            onChange={() => setTollFree(true)}
            note={<Text id="schedule.options.give_toll_free.description" />}
          >
            <Text id="schedule.options.give_toll_free" />
          </Radio>
        </fieldset>
      )}
      {hasPrices ? (
        <DialInNumbersPricingPanel
          key={String(tollFree)}
          selectableNumbers
          selectedNumbers={selected}
          onSelectNumber={addDialInNumber}
          onUnselectNumber={removeDialInNumber}
          initialSelectValue={tollFree ? PREMIUM_DIAL_IN_NUMBER : FREE_DIAL_IN_NUMBER}
          disableSelect={!tollFree}
          className="schedule__dialins"
        />
      ) : (
        <DialInNumberTable
          selectable
          selectedNumbers={selected}
          onSelect={addDialInNumber}
          onUnselect={removeDialInNumber}
          className="schedule__dialins"
        />
      )}
    </SettingPanel>
  );
}
