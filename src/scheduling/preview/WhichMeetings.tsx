import type { ReactNode } from 'react';
import { Radio } from '@/ui/form/Radio';

export type Which = 'one' | 'series';

type Props = {
  /** The question. */
  legend: ReactNode;
  /** The words for each answer, and what there is to know about it. */
  answers: Readonly<Record<Which, { name: ReactNode; note?: ReactNode }>>;
  chosen: Which;
  onChange: (which: Which) => void;
};

/** One meeting of a series, or all of them? */
export const WhichMeetings = ({ legend, answers, chosen, onChange }: Props) => (
  <fieldset className="stack">
    <legend>{legend}</legend>
    {(['one', 'series'] as const).map((which) => (
      <Radio
        key={which}
        name="which_meetings"
        checked={chosen === which}
        note={answers[which].note}
        onChange={() => onChange(which)}
      >
        {answers[which].name}
      </Radio>
    ))}
  </fieldset>
);
