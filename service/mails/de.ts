/*
 * Holds the German wording of the mails, in the polite form, under the keys that the English texts
 * set. The type `Words` gives the parameters their types and makes a forgotten key a type error.
 * Functions that return a pair give the mail's subject first and its opening sentence second. The
 * phrases for a series are built in two steps: an `every…` function makes the pattern, which
 * `repeats` then puts into a sentence.
 */
import { called } from './called';
import type { Words } from './Words';

/**
 * The singular comes as a whole phrase because its ending follows the noun's gender: "jeden Tag",
 * but "jede Woche". Other counts need only the plural: 2 and "Wochen" give "alle 2 Wochen".
 */
const every = (count: number, one: string, many: string) => (count === 1 ? one : `alle ${count} ${many}`);
/**
 * In the form that follows "am", as in "am ersten Montag". The last entry means the last one of
 * the month, not the fifth.
 */
const NTH = ['ersten', 'zweiten', 'dritten', 'vierten', 'letzten'];

export const de: Words = {
  // `called` brings the space along with the name, so a name that is left out gives "Hallo,"
  // without a gap.
  hello: (name) => `Hallo${called(name)},`,
  yourHost: 'Ihr Gastgeber',

  invitation: (host, subject) => [
    `${host} lädt Sie zu „${subject}“ ein`,
    `${host} lädt Sie zur Besprechung „${subject}“ ein.`,
  ],
  change: (host, subject) => [
    `„${subject}“ wurde geändert`,
    `${host} hat die Besprechung „${subject}“ geändert. Jetzt gilt:`,
  ],
  cancellation: (host, subject) => [
    `„${subject}“ wurde abgesagt`,
    `${host} hat die Besprechung „${subject}“ abgesagt.`,
  ],
  withdrawal: (host, subject) => [
    `Ihre Einladung zu „${subject}“ wurde zurückgenommen`,
    `${host} hat Ihre Einladung zu „${subject}“ zurückgenommen.`,
  ],
  // The host isn't mentioned, but keeps its place so that the subject stays the second argument.
  reminder: (_, subject) => [`„${subject}“ beginnt bald`, `„${subject}“ beginnt bald.`],
  joinHere: (url) => `Hier teilnehmen: ${url}`,
  accessCode: (code) => `Zugangscode: ${code}`,
  passcode: (code) => `Passcode: ${code}`,
  byPhone: 'Per Telefon:',
  willYouCome: (url) => `Kommen Sie? ${url}`,

  card: {
    // A whole sentence, since the German verb ends in "ein"; the subject then stands below it by
    // itself.
    invitation: (host) => `${host} lädt Sie ein`,
    change: (host) => `${host} hat diese Besprechung geändert`,
    cancellation: (host) => `${host} hat diese Besprechung abgesagt`,
    withdrawal: (host) => `${host} hat Ihre Einladung zurückgenommen`,
    reminder: () => 'Beginnt bald',
    seat: 'Sie sind registriert',
    join: 'Teilnehmen',
    link: 'Link',
    accessCode: 'Zugangscode',
    passcode: 'Passcode',
    byPhone: 'Per Telefon',
    willYouCome: 'Kommen Sie?',
  },

  willYouComeTo: (subject) => `Kommen Sie zu „${subject}“?`,
  answers: { attending: 'Ja', maybe_attending: 'Vielleicht', not_attending: 'Nein' },
  answered: (host) => `Danke. ${host} sieht Ihre Antwort, und Sie können sie hier ändern.`,

  fromTo: (from, to) => `${from} bis ${to}`,
  // Without `times` the series is given no count. "jeden Tag" with 5 gives "Wiederholt sich jeden
  // Tag, insgesamt 5-mal"; "-mal" fits 1 as well, so no plural is needed.
  repeats: (pattern, times) =>
    `Wiederholt sich ${pattern}${times === undefined ? '' : `, insgesamt ${times}-mal`}`,
  onWorkdays: 'von Montag bis Freitag',
  everyDays: (count) => every(count, 'jeden Tag', 'Tage'),
  everyWeeks: (count, days) => `${every(count, 'jede Woche', 'Wochen')} am ${days}`,
  // The full stop makes the number an ordinal, as in "am 15.", and doesn't end the sentence:
  // `repeats` may go on after it.
  everyMonths: (count, day) => `${every(count, 'jeden Monat', 'Monate')} am ${day}.`,
  // Without a weekday it is a day of the month: 1 and 4 give "jeden Monat am letzten Tag". German
  // weekdays are masculine like "Tag", so one form of each ordinal is enough.
  everyMonthsOn: (count, nth, weekday = 'Tag') =>
    `${every(count, 'jeden Monat', 'Monate')} am ${NTH[nth]} ${weekday}`,
  nextForYou: (when) => `Nach Ihrer Uhr ist der nächste Termin am ${when}`,
  nextMoved: (when) => `Der nächste Termin wurde verschoben: Er ist am ${when}`,
  allOff: 'Alle Termine dieser Serie sind abgesagt.',
  answerForAll: 'Ihre Antwort gilt für alle Termine dieser Serie.',
  answerForOne: 'Dies ist ein Termin einer Serie. Ihre Antwort gilt nur für ihn.',
  onYourClock: 'Nach Ihrer Uhr:',

  seat: (subject) => [
    `Ihr Platz: „${subject}“`,
    `Sie haben sich für „${subject}“ registriert. Dieser Link gehört Ihnen allein:`,
  ],
  comeToVideo: (name) => `${name} bittet Sie, zum Video zu wechseln`,
  incomingCall: (subject) => `Eingehender Anruf: ${subject}`,
  missedCall: (subject) => `Verpasster Anruf: ${subject}`,

  summaryOf: (subject) => `Zusammenfassung von „${subject}“`,
  // Begins in lower case, to read on after the comma of `hello`. Only `undefined` makes it the
  // reader's own meeting.
  peopleInMeeting: (host) =>
    host === undefined
      ? 'an Ihrer Besprechung haben teilgenommen:'
      : `an der Besprechung von ${host} haben teilgenommen:`,
  whatIsLeft: (isRecorded, url) =>
    `${isRecorded ? 'Aufzeichnung, Chat und geteilte Dateien' : 'Chat und geteilte Dateien'}: ${url}`,
  transcriptOf: (subject) => `Transkript von „${subject}“`,
  transcriptIsThere: (url) => `was in Ihrer Besprechung gesagt wurde, können Sie hier nachlesen:
${url}`,

  securityCode: (code) => `${code} ist Ihr Sicherheitscode`,
  // Line breaks within the backticks are part of the mail, so the following lines must stay
  // unindented.
  enterCode: (code, minutes) => `geben Sie diesen Code ein, um sich anzumelden: ${code}

Er gilt ${minutes} Minuten. Wenn Sie sich nicht anmelden wollten, kennt jemand Ihr Passwort: Bitte ändern Sie es.`,
  // Begins in upper case, unlike `enterCode`: it stands as a sentence of its own.
  enterProviderCode: (
    provider,
    code,
    minutes,
  ) => `Geben Sie diesen Code ein, um mit ${provider} fortzufahren: ${code}

Er gilt ${minutes} Minuten. Wenn Sie nicht darum gebeten haben, brauchen Sie nichts zu tun.`,
  welcome: (site) => `Willkommen bei ${site}`,
  choosePassword: (url) => `Ihr Konto ist bereit. Wählen Sie ein Passwort, um zu beginnen:
${url}`,
  newPassword: 'Neues Passwort wählen',
  chooseNewPassword: (
    url,
  ) => `über diesen Link können Sie innerhalb der nächsten Stunde ein neues Passwort wählen:
${url}

Wenn Sie nicht darum gebeten haben, brauchen Sie nichts zu tun.`,
  confirmAddress: 'Bestätigen Sie Ihre E-Mail-Adresse',
  openToConfirm: (
    url,
  ) => `öffnen Sie diesen Link, um Ihre Adresse zu bestätigen. Dann stehen Besprechungen, zu denen Sie eingeladen sind, auch in Ihrer Liste, und Sie können mehr Personen einladen:
${url}

Wenn Sie kein Konto bei uns haben, brauchen Sie nichts zu tun.`,

  numberFor: (company) => `Eine Einwahlnummer für ${company}`,
  // An empty greeting is named as the usual one, while empty notes leave out their paragraph
  // altogether. The rest is parted by blank lines.
  numberWish: ({ name, email, company, country, greeting, notes }) =>
    [
      `${name} (${email}) bittet um eine Einwahlnummer für ${company}.`,
      `Land: ${country}`,
      `Begrüßung: ${greeting || 'die übliche'}`,
      ...(notes ? [`Anmerkungen: ${notes}`] : []),
    ].join('\n\n'),
  invoiceFor: (number, company) => `Rechnung Nr. ${number} für ${company}`,
  totalDue: (amount) => `Fälliger Gesamtbetrag: ${amount}`,
  unpaid: {
    'Grace Period': (company) => [
      `Zahlung fehlgeschlagen für ${company}`,
      'Ihr Abonnement wird bald ausgesetzt. Bitte aktualisieren Sie Ihre Zahlungsart.',
    ],
    // The keys are the same in all languages and must not be translated; only the texts are.
    Suspended: (company) => [
      `Das Abonnement von ${company} ist ausgesetzt`,
      'Bitte aktualisieren Sie Ihre Zahlungsart, um dieses Abonnement wiederherzustellen.',
    ],
  },
  receipt: { date: 'Datum', invoice: 'Rechnung', tax: 'Steuer', paid: 'Bezahlt' },

  processed: (file) => `${file} wurde verarbeitet`,
  // The verb follows `added`, the noun `total`: "1 von 5 Gastgebern … wurde", but with 0 or 2
  // "wurden".
  hostsAdded: (added, total, file, company) =>
    `${added} von ${total} Gastgebern aus ${file} ${added === 1 ? 'wurde' : 'wurden'} zu ${company} hinzugefügt und per E-Mail eingeladen.`,
  notAdded: 'Nicht hinzugefügt werden konnten:',
};
