/*
 * Holds back the pages of a show with explicit language until the reader is known to be an adult.
 * The date of birth comes from the account or, failing that, from the form in `AgeQuestion`. That
 * answer is kept in the component's state, which renders the gate again, and in a variable of the
 * module, which later gates start from. With an unknown date the question is shown, with a date
 * that is too recent a refusal, and otherwise the children.
 */
import { type ReactNode, useState } from 'react';
import { ContentRating } from '@/core/constants/podcasts';
import { dayjs } from '@/core/formats';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Field } from '@/ui/form/Field';
import { Page, PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';

const ADULT = 18;
/**
 * Counts completed years: for somebody born in June 2000 the difference is 17 in May 2018 and 18
 * in July 2018. A date that can't be parsed gives NaN, and as no comparison with NaN is true, it
 * doesn't count as adult.
 */
const isAdult = (birth: string) => dayjs().diff(dayjs(Date.parse(birth)), 'year') >= ADULT;

function AgeQuestion({ onAnswer }: { onAnswer: (birth: string) => void }) {
  const [date, setDate] = useState('');
  const [isEmpty, setEmpty] = useState(false);
  return (
    <form
      className="stack"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew, and the
        // remembered answer would be lost.
        event.preventDefault();
        // Set at each attempt, so the error of an empty first try goes away once a date is sent.
        setEmpty(!date);
        if (date) onAnswer(date);
      }}
    >
      <Field
        id="birth-date"
        label={<Text id="age_verification_page.date_picker.placeholder" />}
        error={isEmpty && <Text id="age_verification_page.date_picker.empty" />}
      >
        {(control) => (
          <input
            {...control}
            type="date"
            className="field__input"
            value={date}
            onChange={({ target }) => setDate(target.value)}
          />
        )}
      </Field>
      <Button type="submit">
        <Text id="page.show.verify_age" />
      </Button>
    </form>
  );
}

type Props = {
  /** The rating of the show that the meeting belongs to. */
  rating: string | undefined;
  /** The date that the account knows: "1990-01-31". */
  dateOfBirth: string | undefined;
  children: ReactNode;
};

/** What somebody without an account has answered: nobody is asked again for each page of a show. */
let told: string | undefined;

/** Asks how old somebody is before a show that isn't for everybody. */
export function ShowRatingGate({ rating, dateOfBirth, children }: Props) {
  // Starts from the answer given to an earlier gate, if any. The state is needed besides the
  // variable because assigning to a variable doesn't make React render again.
  const [answer, setAnswer] = useState(told);
  // The account's date takes precedence; an earlier answer counts only where the account has none.
  const birth = dateOfBirth ?? answer;
  // Other ratings, and a missing one, pass without any question. For explicit language an unknown
  // date isn't enough to pass.
  if (rating !== ContentRating.EXPLICIT_LANGUAGE || (birth !== undefined && isAdult(birth))) return children;
  return (
    <Page kind="narrow">
      <PageHead
        title={<Text id="age_verification_page.header.content_warning" />}
        note={<Text id="age_verification_page.warning" />}
      />
      {birth === undefined ? (
        <AgeQuestion
          onAnswer={(date) => {
            // Kept whatever it says: after an answer that is too young, the next gate shows the
            // refusal and doesn't ask again.
            told = date;
            setAnswer(date);
          }}
        />
      ) : (
        <Alert open type="error" message={<Text id="age_verification_failed.message" />} />
      )}
    </Page>
  );
}
