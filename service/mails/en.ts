/*
 * Holds the English wording of the mails and at the same time sets the shape for the other
 * languages, since `Words` is the type of this object. A key added, renamed or given other
 * parameters here must be changed in each translation too, or the types no longer match.
 * Parameters and pairs are typed out because nothing else gives them a type: without `[string,
 * string]`, a pair would count as a list of any length. The object isn't `as const`, which would
 * demand the English words themselves from a translation.
 */
import { called } from './called';

/**
 * The plural is made by adding "s", which does for day, week and month. 1 gives "every week", 2
 * gives "every 2 weeks".
 */
const every = (count: number, unit: string) => (count === 1 ? `every ${unit}` : `every ${count} ${unit}s`);
/**
 * Five entries for `nth` from 0 to 4. A fifth weekday has no word of its own, as the last place
 * means the last one.
 */
const NTH = ['first', 'second', 'third', 'fourth', 'last'];

/** What the service's mails say. Each language has the same; a value stands where that language wants it. */
export const en = {
  // The space before the name comes from `called`. "Hanna Berg" gives "Hello Hanna Berg,", and a
  // name with a link in it gives just "Hello,".
  hello: (name: string) => `Hello${called(name)},`,
  yourHost: 'Your host',

  /** An invitation to a planned meeting: the subject, and how the mail begins. */
  invitation: (host: string, subject: string): [string, string] => [
    `${host} invites you to "${subject}"`,
    `${host} invites you to the meeting "${subject}".`,
  ],
  // Ends with a colon, so the meeting's new details have to follow it directly.
  change: (host: string, subject: string): [string, string] => [
    `"${subject}" has changed`,
    `${host} has changed the meeting "${subject}". Here are the new details:`,
  ],
  cancellation: (host: string, subject: string): [string, string] => [
    `"${subject}" is cancelled`,
    `${host} has cancelled the meeting "${subject}".`,
  ],
  withdrawal: (host: string, subject: string): [string, string] => [
    `Your invitation to "${subject}" was withdrawn`,
    `${host} has withdrawn your invitation to "${subject}".`,
  ],
  // Takes the host without using it, so that it can be called just like the invitation, the
  // change, the cancellation and the withdrawal.
  reminder: (_: string, subject: string): [string, string] => [
    `"${subject}" starts soon`,
    `"${subject}" starts soon.`,
  ],
  joinHere: (url: string) => `Join here: ${url}`,
  accessCode: (code: string) => `Access code: ${code}`,
  passcode: (code: string) => `Passcode: ${code}`,
  byPhone: 'By phone:',
  willYouCome: (url: string) => `Will you attend? ${url}`,

  /** The same as a card: the subject stands below these words. */
  card: {
    // Breaks off after "to" because the subject below completes it. A language whose sentence
    // can't end there words it otherwise.
    invitation: (host: string) => `${host} invites you to`,
    change: (host: string) => `${host} has changed this meeting`,
    cancellation: (host: string) => `${host} has cancelled this meeting`,
    withdrawal: (host: string) => `${host} has withdrawn your invitation`,
    // The unused parameter keeps the call the same as for the other cards; a translation may leave
    // it out.
    reminder: (_: string) => 'Starts soon',
    seat: 'You are registered for',
    join: 'Join',
    link: 'Link',
    accessCode: 'Access code',
    passcode: 'Passcode',
    byPhone: 'By phone',
    willYouCome: 'Will you attend?',
  },

  /** The page on which people answer an invitation. */
  willYouComeTo: (subject: string) => `Will you attend "${subject}"?`,
  answers: { attending: 'Yes', maybe_attending: 'Maybe', not_attending: 'No' },
  answered: (host: string) => `Thank you. ${host} sees your answer, and you can change it here.`,

  fromTo: (from: string, to: string) => `${from} to ${to}`,
  /** How a series is repeated. Days of the week come in this language; `nth` counts from 0, 4 is the last one. */
  repeats: (pattern: string, times: number | undefined) =>
    `Repeats ${pattern}${times === undefined ? '' : `, ${times} ${times === 1 ? 'time' : 'times'}`}`,
  onWorkdays: 'from Monday to Friday',
  everyDays: (count: number) => every(count, 'day'),
  // `days` arrives as finished text, with several days already joined.
  everyWeeks: (count: number, days: string) => `${every(count, 'week')} on ${days}`,
  // "on day 15" rather than "on the 15th", which spares the endings st, nd, rd and th.
  everyMonths: (count: number, day: number) => `${every(count, 'month')} on day ${day}`,
  // Without a weekday it counts days of the month: 1 and 4 give "every month on the last day",
  // while 2, 0 and "Monday" give "every 2 months on the first Monday". An `nth` outside 0 to 4
  // would put "undefined" into the mail.
  everyMonthsOn: (count: number, nth: number, weekday = 'day') =>
    `${every(count, 'month')} on the ${NTH[nth]} ${weekday}`,
  /** The next meeting on the reader's clock, where the series is counted on another one. */
  nextForYou: (when: string) => `On your clock, the next one is on ${when}`,
  /** The next meeting, where it was moved apart from the others. */
  nextMoved: (when: string) => `The next one was moved: it is on ${when}`,
  allOff: 'All meetings of this series are cancelled.',
  answerForAll: 'Your answer counts for all meetings of this series.',
  answerForOne: 'This is one meeting of a series. Your answer counts for it alone.',
  /** The words before a time that the browser adds. */
  onYourClock: 'On your clock:',

  // The second text begins in lower case, as it reads on after the comma that ends `hello`. The
  // first is a subject line and stands alone.
  seat: (subject: string): [string, string] => [
    `You are registered for "${subject}"`,
    `you have registered for "${subject}". This link is yours alone:`,
  ],
  comeToVideo: (name: string) => `${name} asks you to switch to video`,
  incomingCall: (subject: string) => `Incoming call: ${subject}`,
  missedCall: (subject: string) => `Missed call: ${subject}`,

  summaryOf: (subject: string) => `Summary of "${subject}"`,
  /** Without a host it is the reader's own meeting. */
  peopleInMeeting: (host: string | undefined) =>
    `These people were in ${host === undefined ? 'your meeting' : `the meeting of ${host}`}:`,
  // Chat and files are named either way; `isRecorded` only decides whether a recording is promised
  // too.
  whatIsLeft: (isRecorded: boolean, url: string) =>
    `${isRecorded ? 'Recording, chat and shared files' : 'Chat and shared files'}: ${url}`,
  transcriptOf: (subject: string) => `Transcript of "${subject}"`,
  // The address has a line to itself, with no punctuation after it that a mail program could take
  // for a part of it.
  transcriptIsThere: (url: string) => `everything said in your meeting is written down here:
${url}`,

  securityCode: (code: string) => `${code} is your security code`,
  // The code's lifetime is passed in, so the text follows whatever the caller has set. The blank
  // line is part of the string, and indenting the lines below would indent them in the mail.
  enterCode: (code: string, minutes: number) => `enter this code to sign in: ${code}

The code is valid for ${minutes} minutes. If you did not try to sign in, someone knows your password: please change it.`,
  // Unlike `enterCode`, this begins with a capital letter and so doesn't read on from a greeting.
  enterProviderCode: (
    provider: string,
    code: string,
    minutes: number,
  ) => `Enter this code to go on with ${provider}: ${code}

The code is valid for ${minutes} minutes. If you did not ask for it, you can ignore this email.`,
  welcome: (site: string) => `Welcome to ${site}`,
  choosePassword: (url: string) => `an account is ready for you. Choose a password to start:
${url}`,
  newPassword: 'Choose a new password',
  // The hour is fixed in the words, not passed in as the minutes of a code are. If such a link is
  // to hold for longer or shorter, the text has to change in every language.
  chooseNewPassword: (url: string) => `with this link you can choose a new password within the next hour:
${url}

If you did not request this, you can ignore this email.`,
  confirmAddress: 'Confirm your email address',
  openToConfirm: (
    url: string,
  ) => `open this link to confirm your address. Then meetings that you are invited to appear in your list, and you can invite more people:
${url}

If you have no account with us, you can ignore this email.`,

  numberFor: (company: string) => `A dial-in number for ${company}`,
  // All six are required strings, so what wasn't filled in is an empty one: an empty `greeting`
  // becomes "the standard greeting", and empty `notes` add no paragraph, not even a blank line.
  numberWish: (wish: {
    name: string;
    email: string;
    company: string;
    country: string;
    greeting: string;
    notes: string;
  }) =>
    [
      `${wish.name} (${wish.email}) asks for a dial-in number for ${wish.company}.`,
      `Country: ${wish.country}`,
      `Greeting: ${wish.greeting || 'the standard greeting'}`,
      ...(wish.notes ? [`Notes: ${wish.notes}`] : []),
    ].join('\n\n'),
  invoiceFor: (number: string, company: string) => `Invoice #${number} for ${company}`,
  totalDue: (amount: string) => `Total due: ${amount}`,
  /** A month's bill that the company's card didn't pay: the subject, and what it means. */
  unpaid: {
    'Grace Period': (company: string): [string, string] => [
      `Payment failed for ${company}`,
      'Your subscription will be suspended soon, please update your payment method.',
    ],
    // The pair is chosen by the subscription's state, whose name is the key. The company stands in
    // the subject only; the second text speaks to the reader.
    Suspended: (company: string): [string, string] => [
      `The subscription of ${company} is suspended`,
      'Please update your payment method to restore this subscription.',
    ],
  },
  receipt: { date: 'Date', invoice: 'Invoice', tax: 'Tax', paid: 'Amount Paid' },

  processed: (file: string) => `${file} has been processed`,
  // The verb agrees with how many were added, not with the total: "1 of 5 hosts in … was added",
  // but "0 of 5 hosts in … were added".
  hostsAdded: (added: number, total: number, file: string, company: string) =>
    `${added} of ${total} hosts in ${file} ${added === 1 ? 'was' : 'were'} added to ${company}, and invited by email.`,
  notAdded: 'These could not be added:',
};
