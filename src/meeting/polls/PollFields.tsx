/*
 * Draws the inputs for a poll's question, options and two settings, and keeps none of their values
 * itself. Each keystroke goes up through onChange as a whole new draft and comes back as a prop,
 * so the caller must store it or the typing is lost. Enter moves the focus along the inputs in the
 * order of the page, and adds an option after the last one.
 */
import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { Button } from '@/ui/button/Button';
import { Checkbox } from '@/ui/form/Checkbox';
import { fitToText } from '@/ui/form/fitToText';
import { Text, useMessage } from '@/ui/text';
import type { PollQuestion } from './PollQuestion';
import './polls.css';

/** What a moderator writes of a poll. */
export type PollDraft = Pick<
  PollQuestion,
  'question' | 'answers' | 'show_everyone_results' | 'anonymous_voting'
>;

/**
 * Holds for the question and for each option alike, in the units in which the browser counts
 * maxLength.
 */
const LONGEST = 300;

/** Writes a question and its options. Enter goes on to the next of them. */
export function PollFields({ draft, onChange }: { draft: PollDraft; onChange: (draft: PollDraft) => void }) {
  const say = useMessage();
  const fields = useRef<HTMLDivElement>(null);
  const question = useRef<HTMLTextAreaElement>(null);
  // Has no dependency list on purpose: it runs after each render and before painting, so the
  // height follows the text without a visible jump.
  useLayoutEffect(() => fitToText(question.current));
  const { answers } = draft;
  // Fills up a partial change from the draft of this render, so callers name only the fields they
  // touch.
  const change = (changes: Partial<PollDraft>) => onChange({ ...draft, ...changes });
  const add = () => {
    // The new line is there at once, so that nothing of what is typed next falls into the old one.
    flushSync(() => change({ answers: [...answers, { id: null, answer: '' }] }));
    // Finds the new option as the last label in this div. The checkboxes stand outside it, and
    // have to, or they could be taken for options.
    fields.current?.querySelector<HTMLInputElement>('label:last-of-type > input')?.focus();
  };
  const goOn = (event: KeyboardEvent<HTMLElement>) => {
    // While an input method is composing, Enter confirms the word and must not move the focus.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    // The key would send the form in which the poll stands.
    event.preventDefault();
    const all = [...(fields.current?.querySelectorAll<HTMLElement>('textarea, label > input') ?? [])];
    // With two options the list has three elements. Enter in the second option, at 2, looks for 3,
    // finds nothing, and so adds an option.
    const next = all[all.indexOf(event.currentTarget) + 1];
    if (next) next.focus();
    else add();
  };
  return (
    <>
      <div ref={fields} className="fs-exclude">
        <textarea
          ref={question}
          id="question-form"
          className="poll__question"
          rows={2}
          maxLength={LONGEST}
          aria-label={say('button_bar.poll_question.placeholder')}
          placeholder={say('button_bar.poll_question.placeholder')}
          // biome-ignore lint/a11y/noAutofocus: it was opened to write in it
          autoFocus
          value={draft.question}
          onChange={({ target }) => change({ question: target.value })}
          onKeyDown={goOn}
        />
        {answers.map(({ answer }, index) => {
          // Counted from 1 for people: the option at index 0 is named with 1.
          const name = say('button_bar.poll_answer.placeholder', { index: index + 1 });
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: an option is known by its place alone
            <label key={index} className="poll__write">
              <i className="tick" />
              <input
                maxLength={LONGEST}
                aria-label={name}
                placeholder={name}
                value={answer}
                onChange={({ target }) =>
                  change({
                    answers: answers.map((one, at) =>
                      at === index ? { ...one, answer: target.value } : one,
                    ),
                  })
                }
                onKeyDown={goOn}
              />
            </label>
          );
        })}
      </div>
      <Button className="poll__add" look="clear" icon="add" onClick={add}>
        <Text id="button_bar.add_an_option" />
      </Button>
      <div>
        <Checkbox
          id="showEveryoneResults"
          checked={draft.show_everyone_results}
          onChange={({ target }) => change({ show_everyone_results: target.checked })}
        >
          <Text id="schedule.poll.show_everyone_results" />
        </Checkbox>
        <Checkbox
          id="voterNames"
          checked={draft.anonymous_voting}
          onChange={({ target }) => change({ anonymous_voting: target.checked })}
        >
          <Text id="schedule.poll.allow_anonymous" />
        </Checkbox>
      </div>
    </>
  );
}
