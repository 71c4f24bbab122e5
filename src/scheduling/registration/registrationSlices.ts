import { ResourceSlice } from '@/core/slices';

/** Something that visitors of a webinar are asked; webinars choose by id. */
interface RegistrationQuestion {
  readonly id: number;
  readonly question: string;
}

/** A visitor's seat in a webinar. */
export interface Registration {
  readonly id: number;
  /** Opens the webinar for them alone. Nothing when their address had a seat already: it gets the key by mail. */
  readonly key: string | null;
  readonly participant: { readonly name: string };
  /** Names them where they put the webinar into a calendar. */
  readonly guid_key: string | null;
}

class Questions extends ResourceSlice<RegistrationQuestion> {
  /** In the order in which people are used to be asked: as the service lists them. */
  override getSortFunction = () => (a: RegistrationQuestion, b: RegistrationQuestion) => a.id - b.id;
}
export const registrationQuestions = new Questions('registrationQuestion', {
  path: '/registration_questions',
});
export const registrationAnswers = new ResourceSlice<Registration>('registrationAnswer', {
  path: '/registration_answers',
});
