/*
 * Draws a table of a webinar's registrants with one column for each question it asks. The wording
 * of the questions comes from a shared slice that is fetched on mount, and the answers come with
 * the people. Until the questions arrive there are no columns.
 */
import { useEffect } from 'react';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { messageFor, serverText } from '@/locales';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { useMessage } from '@/ui/text';
import { registrationQuestions } from '../registration/registrationSlices';
import type { InvitedPerson } from './PreviewedConference';

type Props = {
  /** What this webinar asks. */
  questionIds: readonly number[];
  people: readonly InvitedPerson[];
};

/** Who has registered for a webinar, with what they have answered. */
export function Registrants({ questionIds, people }: Props) {
  const say = useMessage();
  const questions = useShallowEqualSelector(registrationQuestions.getAll());
  // void keeps the dispatch's result from being returned, since React would take a returned value
  // for the effect's cleanup.
  useEffect(() => void sliceStore.dispatch(registrationQuestions.fetch()), []);
  // Columns follow the order of the slice, not of questionIds. The place is counted after
  // filtering, so the first question that this webinar asks leads, even if it is third in the
  // slice.
  const columns: Column<InvitedPerson>[] = questions
    .filter(({ id }) => questionIds.includes(id))
    .map(({ id, question }, place) => ({
      id: String(id),
      Header: say(messageFor('call_preview.webinar.questions.', id, serverText(question))),
      // A question left unanswered gives an empty cell.
      accessor: ({ webinar_registration }) => webinar_registration?.[id] ?? '',
      ...(place === 0 && { place: 'lead' as const }),
    }));
  return (
    <div className="registrants fs-exclude">
      <DataTable
        data={people}
        columns={columns}
        sortable={false}
        showPagination={false}
        defaultPageSize={Number.MAX_SAFE_INTEGER}
        aria-label={say('call_preview.webinar.registered_guest', { count: people.length })}
      />
    </div>
  );
}
