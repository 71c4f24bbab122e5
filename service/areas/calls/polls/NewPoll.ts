import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';

const Words = z.string().max(300).transform(plainLine).pipe(z.string().min(1));
/** The most answers of a poll: the forms set no limit, and nobody reads more. */
const MOST_ANSWERS = 300;
const Answer = z.object({ answer: Words });

/** A poll as its author sends it. */
export const NewPoll = z.object({
  id: z.number().nullish(),
  question: Words,
  answers: z.array(Answer).min(2).max(MOST_ANSWERS),
  show_everyone_results: z.boolean(),
  anonymous_voting: z.boolean(),
});
type NewPoll = z.infer<typeof NewPoll>;

/** The quick form sends the words of its answers alone. */
export const QuickPoll = NewPoll.omit({ id: true }).extend({
  answers: z
    .array(Words)
    .min(2)
    .max(MOST_ANSWERS)
    .transform((answers) => answers.map((answer) => ({ answer }))),
});

/** A poll that has been thought out, and waits to be launched. */
export const preparedPoll = (
  { id, question, answers, show_everyone_results, anonymous_voting }: NewPoll,
  newId: () => number,
) => ({
  id: id ?? newId(),
  question,
  answers: answers.map(({ answer }) => ({ id: newId(), answer })),
  active: null,
  show_everyone_results,
  anonymous_voting,
});
export type Prepared = ReturnType<typeof preparedPoll>;
