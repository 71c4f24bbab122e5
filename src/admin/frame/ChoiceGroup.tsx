import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Field } from '@/ui/form/Field';
import { Text } from '@/ui/text';

/** Ticks or radio buttons of a form of the console that answer one question. */
export function ChoiceGroup({ title, children }: { title: MessageId; children: ReactNode }) {
  return (
    <Field label={<Text id={title} />}>
      {({ 'aria-labelledby': labelledBy }) => (
        // biome-ignore lint/a11y/useSemanticElements: the grid of the form needs the label outside
        <div role="group" aria-labelledby={labelledBy} className="console-form__indent">
          {children}
        </div>
      )}
    </Field>
  );
}
