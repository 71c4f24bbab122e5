import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';

type Props = {
  formId: string;
  checked: boolean;
  onToggle: (checked: boolean) => void;
  msgId: MessageId;
  msgValues?: Record<string, string>;
  disabled?: boolean;
  /** Why it can't be chosen; what belongs to it, once it can. */
  children?: ReactNode;
};

/** Something to choose in a card, whose owner holds the choice. */
export function CardCheckbox({ formId, msgId, msgValues, children, onToggle, checked, ...input }: Props) {
  return (
    <div className="line call-card__choice">
      <Checkbox id={formId} {...input} checked={checked} onChange={() => onToggle(!checked)}>
        <Text id={msgId} values={msgValues} />
      </Checkbox>
      {children}
    </div>
  );
}
