interface Answering {
  readonly registration_answers?: readonly unknown[] | null;
}

/** Whether somebody has told anything about themselves at the door: one test for lists, counts and the service. */
export const isScreened = ({ registration_answers: answers }: Answering): boolean =>
  (answers ?? []).some((answer) => (typeof answer === 'string' ? answer.trim() !== '' : Boolean(answer)));
